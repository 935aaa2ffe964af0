import { openLink } from '@/core/ui/links';
import { pushOnce } from '@/core/ui/pushOnce';
import { roomConfigs } from '@/offers/hotels/stayParty';
import { roomsOfTracking, trackingBookingUrl } from '@/offers/trackings/bookTracking';
import { trackingIssue } from '@/offers/trackings/trackingIssue';
import { offerPrice, trackingSourceCurrency } from '@/offers/trackings/trackingPrices';
import type { FlightSearchParams } from '@/records/flightOffer';
import type { FlightTracking, HotelTracking, PriceTracking } from '@/records/priceTracking';
import { flightResultsRoute } from '@/search/criteria/flightResultsRoute';
import { hotelPageRoute } from '@/search/criteria/hotelResultsRoute';
import { searchFlights } from '@/search/criteria/searchFlights';
import { flightSearchOf } from '@/search/forms/flightValues';

import { flightValuesOf } from '../add/formValues';

/** For the same people as the tracking, or its price would be another. */
const flightSearch = (tracking: FlightTracking): FlightSearchParams => ({
  ...flightSearchOf(flightValuesOf(tracking)),
  ...(tracking.cabin_class && { cabin_class: tracking.cabin_class }),
});

/** Its rooms then cost as much as the tracking says, in the same money, and the tracked one is chosen. */
const hotelPage = (tracking: HotelTracking) => {
  const { room_name, board, last_offer_summary: latest } = tracking;
  const price = { total: tracking.current_price ?? 0, currency: trackingSourceCurrency(tracking) };
  return hotelPageRoute(
    {
      check_in_date: tracking.checkin ?? '',
      check_out_date: tracking.checkout ?? '',
      room_configs: roomConfigs(roomsOfTracking(tracking)),
      ratings: '',
      city: tracking.destination ?? '',
    },
    {
      hotelId: tracking.hotel_id ?? '',
      name: tracking.hotel_name ?? '',
      offers: [{ id: '', price: offerPrice(price, tracking) }],
    },
    // Without a board it may be any, and with it whatever goes with that.
    board
      ? { room_name, board: latest?.board || board, refundable: latest?.refundable }
      : { room_name, board },
  );
};

/** What is over, or has no price, is not to be had. */
export const isBookable = (tracking: PriceTracking): boolean =>
  !tracking.outdated &&
  !trackingIssue(tracking) &&
  (tracking.kind !== 'cruise' || !!trackingBookingUrl(tracking));

/**
 * Leads to where a tracked thing is booked at the price of today. Fails as the search for flights
 * does; `isWanted` is asked when that has answered.
 */
export async function openTrackingBooking(
  tracking: PriceTracking,
  isWanted: () => boolean = () => true,
): Promise<void> {
  if (tracking.kind === 'cruise') {
    const address = trackingBookingUrl(tracking);
    if (address) await openLink(address);
  } else if (tracking.kind === 'hotel') pushOnce(hotelPage(tracking));
  else {
    const search = flightSearch(tracking);
    const offers = await searchFlights(search);
    const tracked = tracking.flight_numbers?.join();
    if (isWanted()) pushOnce(flightResultsRoute(search, { offers, tracked }));
  }
}
