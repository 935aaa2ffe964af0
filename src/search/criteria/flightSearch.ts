import { flightPlaceQuery } from '@/offers/flights/flightPlace';
import type { FlightSearchParams } from '@/records/flightOffer';

const OPTIONAL = ['cabin_class', 'start_lat', 'start_lng', 'end_lat', 'end_lng'] as const;

/** What the backend is asked, also for the prices of other days. */
export function flightSearchQuery(search: FlightSearchParams): [string, string][] {
  const { one_way: oneWay } = search;
  return [
    ['start_location', flightPlaceQuery(search.start_location)],
    ['end_location', flightPlaceQuery(search.end_location)],
    ['start_date', search.start_date],
    ['end_date', oneWay ? '' : search.end_date],
    ['adults', String(search.adults || 1)],
    ['children_ages', search.children_ages],
    ['one_way', String(oneWay)],
    ...OPTIONAL.flatMap((name): [string, string][] => {
      const value = search[name] ?? '';
      return value === '' ? [] : [[name, String(value)]];
    }),
  ];
}

export const flightSearchPath = (search: FlightSearchParams): string =>
  `/flights/search?${new URLSearchParams(flightSearchQuery(search))}`;
