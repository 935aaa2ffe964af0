/*
 * Tells useDatedResults how to handle hotels: how to find, sort and price them, and how to move a
 * search to another day.
 */
import { cheapestStaysFirst, nightsOf } from '@/offers/hotels/stayPrice';
import type { HotelOffer, HotelSearchParams } from '@/records/hotelOffer';
import { dateAfter } from '@/trips/facts/tripDates';

import { hotelSearchQuery } from '../../criteria/hotelSearch';
import { searchHotels } from '../../criteria/searchHotels';
import type { DatedOffers } from '../useDatedResults';

export const hotelOffers: DatedOffers<HotelSearchParams, HotelOffer> = {
  datesOf: ({ check_in_date, check_out_date }) => ({
    start_date: check_in_date,
    end_date: check_out_date,
  }),
  find: searchHotels,
  cheapestFirst: cheapestStaysFirst,
  // Takes the first offer's price, or undefined if there are no offers.
  priceOf: ({ offers: [cheapest] }) => cheapest?.price,
  sharedBy: nightsOf,
  datePricesPath: '/hotels/date_prices',
  queryOf: hotelSearchQuery,
  // Without a check-out date for the new day, the length of the stay is kept: three nights from 10
  // May end on 13 May.
  onDayOf: (search, { date, search: dates }) => ({
    ...search,
    check_in_date: date,
    check_out_date: dates.check_out_date ?? dateAfter(date, nightsOf(search)) ?? '',
  }),
};
