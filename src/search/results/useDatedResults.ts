import { useEffect, useState } from 'react';

import { useStore } from '@/core/tools/useStore';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { useNow } from '@/core/ui/useNow';
import { useOnReturn } from '@/core/ui/useOnReturn';
import { useDatePrices } from '@/offers/strip/datePrices';
import { type StripCell, stripCells } from '@/offers/strip/stripCells';
import { localToday } from '@/trips/facts/tripDates';

import { publishSearchFormDates, type SearchFormDates } from '../criteria/searchFormDates';
import { datedSearch } from './datedSearch';

export interface DatedResultsGiven<Search, Offer> {
  params: Search;
  /** The form that has searched: it follows when another date is chosen here. */
  formId?: string;
  /** What it has found. Without them the search is made here. */
  offers?: Offer[];
  /** Hears of every search whose offers are now shown. */
  onFound?: (search: Search, offers: Offer[]) => void;
}

/** What is searched for by days that can be moved. */
export interface DatedOffers<Search, Offer> {
  datesOf: (search: Search) => SearchFormDates;
  find: (search: Search) => Promise<Offer[]>;
  cheapestFirst: (offers: Offer[]) => Offer[];
  priceOf: (offer: Offer) => { total: number; currency: string } | undefined;
  /** Travellers or nights that a price of the strip is shared among. */
  sharedBy: (search: Search) => number;
  /** Where the prices of the days around are asked for. */
  datePricesPath: string;
  queryOf: (search: Search) => [string, string][];
  onDayOf: (search: Search, cell: StripCell) => Search;
}

export function useDatedResults<Search, Offer>(
  kind: DatedOffers<Search, Offer>,
  { params, formId, offers, onFound }: DatedResultsGiven<Search, Offer>,
) {
  const { datesOf, cheapestFirst, priceOf, queryOf } = kind;
  const [results] = useState(() =>
    datedSearch<Search, Offer>({
      search: params,
      offers: offers && cheapestFirst(offers),
      dateOf: (search) => datesOf(search).start_date,
      find: async (search) => cheapestFirst(await kind.find(search)),
      onFound: (search, found) => {
        publishSearchFormDates(formId, datesOf(search));
        onFound?.(search, found);
      },
    }),
  );
  const state = useStore(results);
  const { search, offers: shown } = state;
  const { online } = useNetworkState();
  const begin = () => void (online && results.begin());
  useEffect(begin, [results, online]);
  useOnReturn(begin);

  const { start_date } = datesOf(search);
  const query = queryOf(search).filter(([, value]) => value !== '');
  const known = useDatePrices(
    online && start_date ? `${kind.datePricesPath}?${new URLSearchParams(query)}` : null,
  );
  const today = useNow(localToday);
  // Where no prices come, there is no strip.
  const dates = known.dates ?? (known.gaveUp ? [] : null);
  const cells =
    dates &&
    stripCells({
      dates,
      gaveUp: known.gaveUp,
      shown: shown
        ? { date: start_date, price: (shown[0] && priceOf(shown[0])) ?? null }
        : undefined,
      sharedBy: kind.sharedBy(search),
      today,
    });

  return {
    ...state,
    online,
    cells,
    pick: (cell: StripCell) => void results.move(kind.onDayOf(search, cell)),
    retry: () => void results.retry(),
  };
}
