import type { AffiliateConfig } from '@/records/affiliateConfig';
import type { Party } from '@/records/flightOffer';
import type {
  CruiseTracking,
  FlightTracking,
  HotelTracking,
  PriceTracking,
} from '@/records/priceTracking';
import { positionOf } from '@/trips/facts/position';

import { sailingBookingUrl } from '../cruises/sailingBookingUrl';
import { flightPlaceQuery } from '../flights/flightPlace';
import { type AffiliateLink, generateAffiliateLinks } from '../partners/partnerLinks';
import type { FlightWish, HotelWish } from '../partners/searchPages';

function flightWish(watch: FlightTracking): FlightWish | null {
  const way = watch.last_offer_summary?.itineraries?.[0];
  const from = way?.segments?.[0]?.departure ?? way?.departure;
  const to = way?.segments?.at(-1)?.arrival ?? way?.arrival;
  const origin = watch.origin_iata || from?.iataCode || flightPlaceQuery(watch.origin);
  const destination = watch.destination_iata || to?.iataCode || flightPlaceQuery(watch.destination);
  if (!origin || !destination || !watch.depart_date) return null;
  return {
    origin,
    destination,
    departureDate: watch.depart_date,
    returnDate: watch.one_way ? null : watch.return_date || null,
    party: { adults: watch.adults || 1, children: watch.children_ages ?? [] },
  };
}

/** A watch knows how many come along, and not who sleeps where. */
export function roomsOfTracking({ rooms, adults, children_ages }: HotelTracking): Party[] {
  const count = rooms || 1;
  const all = adults || 1;
  return Array.from({ length: count }, (_, i) => ({
    adults: Math.floor(all / count) + Number(i < all % count),
    children: i ? [] : (children_ages ?? []),
  }));
}

function hotelWish(watch: HotelTracking): HotelWish | null {
  const { hotel_name: hotelName, checkin, checkout } = watch;
  if (!checkin || !checkout) return null;
  return {
    hotelName,
    destination: watch.destination || hotelName || '',
    position: positionOf(watch.last_offer_summary),
    checkinDate: checkin,
    checkoutDate: checkout,
    rooms: roomsOfTracking(watch),
  };
}

/** The partners that sell what is watched. */
export function trackingLinks(
  watch: PriceTracking,
  config: AffiliateConfig | null,
): AffiliateLink[] {
  if (watch.kind === 'flight') {
    const wish = flightWish(watch);
    return wish ? generateAffiliateLinks('flight', wish, config) : [];
  }
  const wish = watch.kind === 'hotel' ? hotelWish(watch) : null;
  return wish ? generateAffiliateLinks('hotel', wish, config) : [];
}

/** Cruises are booked with their line. Null for an address that leads anywhere else. */
export const trackingBookingUrl = (watch: CruiseTracking): string | null =>
  sailingBookingUrl({
    ...watch,
    booking_url: watch.booking_url || watch.last_offer_summary?.booking_url,
  });
