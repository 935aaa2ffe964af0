import { useEffect, useState } from 'react';

import { useStore } from '@/core/tools/useStore';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { cheapestFirst } from '@/offers/flights/cheapestFirst';
import { travellersOf } from '@/offers/prices/travellers';
import { useDatePrices } from '@/offers/strip/datePrices';
import { type StripCell, stripCells } from '@/offers/strip/stripCells';
import type { FlightOffer, FlightSearchParams } from '@/records/flightOffer';
import { useLocalToday } from '@/trips/timing/useLocalToday';

import { flightSearchQuery, isOneWayFlight } from '../criteria/flightSearch';
import { searchFlights } from '../criteria/searchFlights';
import { publishSearchFormDates } from '../criteria/searchFormDates';
import { datedSearch } from './datedSearch';

export interface FlightResultsGiven {
  params: FlightSearchParams;
  /** The form that has searched: it follows when another date is chosen here. */
  formId?: string;
  /** What it has found. Without them the search is made here. */
  offers?: FlightOffer[];
  /** Hears of every search whose flights are now shown. */
  onFound?: (search: FlightSearchParams, offers: FlightOffer[]) => void;
}

const onDayOf = (search: FlightSearchParams, { date, search: dates }: StripCell) => ({
  ...search,
  start_date: date,
  end_date: isOneWayFlight(search) ? '' : (dates.end_date ?? search.end_date),
});

function datePricesPath(search: FlightSearchParams): string | null {
  if (!search.start_date) return null;
  const query = [...flightSearchQuery(search)].filter(([, value]) => value !== '');
  return `/flights/date_prices?${new URLSearchParams(query)}`;
}

export function useFlightResults({ params, formId, offers, onFound }: FlightResultsGiven) {
  const [results] = useState(() =>
    datedSearch<FlightSearchParams, FlightOffer>({
      search: params,
      offers: offers && cheapestFirst(offers),
      dateOf: ({ start_date }) => start_date,
      find: async (search) => cheapestFirst(await searchFlights(search)),
      onFound: (search, found) => {
        publishSearchFormDates(formId, {
          start_date: search.start_date,
          end_date: search.end_date,
        });
        onFound?.(search, found);
      },
    }),
  );
  const state = useStore(results);
  const { search, offers: shown } = state;
  const { online } = useNetworkState();
  useEffect(() => {
    if (online) void results.begin();
  }, [results, online]);

  const known = useDatePrices(datePricesPath(search));
  const today = useLocalToday();
  const travellers = travellersOf(search);
  const cells =
    known.dates &&
    stripCells({
      ...known,
      shown: shown ? { date: search.start_date, price: shown[0]?.price ?? null } : undefined,
      sharedBy: travellers,
      today,
    });
  return {
    ...state,
    online,
    travellers,
    cells,
    pick: (cell: StripCell) => void results.move(onDayOf(search, cell)),
    retry: () => void results.retry(),
  };
}
