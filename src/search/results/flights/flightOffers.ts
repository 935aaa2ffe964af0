import { cheapestFirst } from '@/offers/flights/cheapestFirst';
import { travellersOf } from '@/offers/prices/travellers';
import type { FlightOffer, FlightSearchParams } from '@/records/flightOffer';

import { flightSearchQuery } from '../../criteria/flightSearch';
import { searchFlights } from '../../criteria/searchFlights';
import type { DatedOffers } from '../useDatedResults';

export const flightOffers: DatedOffers<FlightSearchParams, FlightOffer> = {
  datesOf: ({ start_date, end_date }) => ({ start_date, end_date }),
  find: searchFlights,
  cheapestFirst,
  priceOf: ({ price }) => price,
  sharedBy: travellersOf,
  datePricesPath: '/flights/date_prices',
  queryOf: flightSearchQuery,
  onDayOf: (search, { date, search: dates }) => ({
    ...search,
    start_date: date,
    end_date: search.one_way ? search.end_date : (dates.end_date ?? search.end_date),
  }),
};
