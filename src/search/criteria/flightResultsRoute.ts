import { carriedValue, carry } from '@/core/ui/carry';
import type { FlightOffer, FlightSearchParams } from '@/records/flightOffer';

import { textsOf, wholeNumberIn } from './addressTexts';

/** What the address of the results holds: the criteria, so that a reload finds the same flights. */
export type FlightResultsAddress = Partial<
  Record<keyof FlightSearchParams | 'formId' | 'offers' | 'place' | 'tracked', string>
>;

/** Where the flights of a search are shown. Without `offers` they are looked for there. */
export const flightResultsRoute = (
  search: FlightSearchParams,
  { offers, ...more }: { formId?: string; offers?: FlightOffer[]; tracked?: string } = {},
) => ({
  pathname: '/search/flight-results' as const,
  params: textsOf({ ...search, ...more, offers: offers && carry(offers) }),
});

const numberIn = (text = ''): number | undefined => {
  const value = parseFloat(text);
  return Number.isFinite(value) ? value : undefined;
};

const positionsIn = (address: FlightResultsAddress) =>
  Object.fromEntries(
    (['start_lat', 'start_lng', 'end_lat', 'end_lng'] as const).flatMap((name) => {
      const value = numberIn(address[name]);
      return value === undefined ? [] : [[name, value]];
    }),
  );

/** An address may come from anywhere, so nothing in it is taken for granted. */
export function readFlightResults(address: FlightResultsAddress) {
  const { start_date = '', end_date = '', one_way, cabin_class } = address;
  const search: FlightSearchParams = {
    start_location: address.start_location ?? '',
    end_location: address.end_location ?? '',
    start_date,
    end_date,
    adults: Math.max(1, wholeNumberIn(address.adults)),
    children_ages: address.children_ages ?? '',
    one_way: one_way === undefined ? !!start_date && !end_date : one_way === 'true',
    ...(cabin_class && { cabin_class }),
    ...positionsIn(address),
  };
  return {
    search,
    formId: address.formId,
    offers: carriedValue<FlightOffer[]>(address.offers),
    /** The number of the flight that was the first in sight. */
    place: wholeNumberIn(address.place),
    /** The numbers of the flight that the traveller has come for, joined by commas. */
    tracked: address.tracked,
  };
}

/** The form with the criteria of a search. */
export const flightFormRoute = (search: FlightSearchParams) => ({
  pathname: '/search' as const,
  params: textsOf({
    tab: 'flights',
    origin: search.start_location,
    destination: search.end_location,
    departureDate: search.start_date,
    returnDate: search.end_date,
    oneWay: search.one_way,
    noOfAdults: search.adults,
    childrenAges: search.children_ages,
    originLatitude: search.start_lat,
    originLongitude: search.start_lng,
    destinationLatitude: search.end_lat,
    destinationLongitude: search.end_lng,
  }),
});
