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

function flightWish(tracking: FlightTracking): FlightWish | null {
  const way = tracking.last_offer_summary?.itineraries?.[0];
  const from = way?.segments?.[0]?.departure ?? way?.departure;
  const to = way?.segments?.at(-1)?.arrival ?? way?.arrival;
  const origin = tracking.origin_iata || from?.iataCode || flightPlaceQuery(tracking.origin);
  const destination =
    tracking.destination_iata || to?.iataCode || flightPlaceQuery(tracking.destination);
  if (!origin || !destination || !tracking.depart_date) return null;
  return {
    origin,
    destination,
    departureDate: tracking.depart_date,
    returnDate: tracking.one_way ? null : tracking.return_date || null,
    party: { adults: tracking.adults || 1, children: tracking.children_ages ?? [] },
  };
}

/** A tracking knows how many come along, and not who sleeps where. */
export function roomsOfTracking({ rooms, adults, children_ages }: HotelTracking): Party[] {
  const count = rooms || 1;
  const all = adults || 1;
  return Array.from({ length: count }, (_, i) => ({
    adults: Math.floor(all / count) + Number(i < all % count),
    children: i ? [] : (children_ages ?? []),
  }));
}

function hotelWish(tracking: HotelTracking): HotelWish | null {
  const { hotel_name: hotelName, checkin, checkout } = tracking;
  if (!checkin || !checkout) return null;
  return {
    hotelName,
    destination: tracking.destination || hotelName || '',
    position: positionOf(tracking.last_offer_summary),
    checkinDate: checkin,
    checkoutDate: checkout,
    rooms: roomsOfTracking(tracking),
  };
}

/** The partners that sell what is tracked. */
export function trackingLinks(
  tracking: PriceTracking,
  config: AffiliateConfig | null,
): AffiliateLink[] {
  if (tracking.kind === 'flight') {
    const wish = flightWish(tracking);
    return wish ? generateAffiliateLinks('flight', wish, config) : [];
  }
  const wish = tracking.kind === 'hotel' ? hotelWish(tracking) : null;
  return wish ? generateAffiliateLinks('hotel', wish, config) : [];
}

/** Cruises are booked with their line. Null for an address that leads anywhere else. */
export const trackingBookingUrl = (tracking: CruiseTracking): string | null =>
  sailingBookingUrl({
    ...tracking,
    booking_url: tracking.booking_url || tracking.last_offer_summary?.booking_url,
  });
