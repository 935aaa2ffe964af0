import { openLink } from '@/core/ui/links';
import { pushOnce } from '@/core/ui/pushOnce';
import { roomConfigs } from '@/offers/hotels/stayParty';
import { roomsOfTracking, trackingBookingUrl } from '@/offers/watches/bookTracking';
import { trackingIssue } from '@/offers/watches/trackingIssue';
import { offerPrice, trackingSourceCurrency } from '@/offers/watches/watchPrices';
import type { FlightSearchParams } from '@/records/flightOffer';
import type { FlightTracking, HotelTracking, PriceTracking } from '@/records/priceTracking';
import { flightResultsRoute } from '@/search/criteria/flightResultsRoute';
import { hotelPageRoute } from '@/search/criteria/hotelResultsRoute';
import { searchFlights } from '@/search/criteria/searchFlights';
import { flightSearchOf } from '@/search/forms/flightValues';

import { flightValuesOf } from '../add/watchValues';

/** For the same people as the watch, or its price would be another. */
const flightSearch = (watch: FlightTracking): FlightSearchParams => ({
  ...flightSearchOf(flightValuesOf(watch)),
  ...(watch.cabin_class && { cabin_class: watch.cabin_class }),
});

/** Its rooms then cost as much as the watch says, in the same money. */
const hotelPage = (watch: HotelTracking) => {
  const price = { total: watch.current_price ?? 0, currency: trackingSourceCurrency(watch) };
  return hotelPageRoute(
    {
      check_in_date: watch.checkin ?? '',
      check_out_date: watch.checkout ?? '',
      room_configs: roomConfigs(roomsOfTracking(watch)),
      ratings: '',
      city: watch.destination ?? '',
    },
    {
      hotelId: watch.hotel_id ?? '',
      name: watch.hotel_name ?? '',
      offers: [{ id: '', price: offerPrice(price, watch) }],
    },
  );
};

/** What is over, or has no price, is not to be had. */
export const isBookable = (watch: PriceTracking): boolean =>
  !watch.outdated &&
  !trackingIssue(watch) &&
  (watch.kind !== 'cruise' || !!trackingBookingUrl(watch));

/**
 * Leads to where a watched thing is booked at the price of today. Fails as the search for flights
 * does; `isWanted` is asked when that has answered.
 */
export async function openTrackingBooking(
  watch: PriceTracking,
  isWanted: () => boolean = () => true,
): Promise<void> {
  if (watch.kind === 'cruise') {
    const address = trackingBookingUrl(watch);
    if (address) await openLink(address);
  } else if (watch.kind === 'hotel') pushOnce(hotelPage(watch));
  else {
    const search = flightSearch(watch);
    const offers = await searchFlights(search);
    if (isWanted()) pushOnce(flightResultsRoute(search, { offers }));
  }
}
