import type { FieldPlace } from '@/maps/places/place.types';
import type { FlightSearchParams, Party } from '@/records/flightOffer';
import { positionOf } from '@/trips/facts/position';

import { type PartyAddress, partyIn } from './addressParty';

/** What stands in the form. */
export interface FlightValues {
  from: FieldPlace;
  to: FieldPlace;
  /** "YYYY-MM-DD", or empty. */
  start: string;
  /** Stays while one way is chosen, and comes back after it. */
  end: string;
  oneWay: boolean;
  party: Party;
}

/** What an address says of a search for flights. */
export type FlightFormAddress = PartyAddress &
  Partial<
    Record<
      | 'origin'
      | 'originLatitude'
      | 'originLongitude'
      | 'destination'
      | 'destinationLatitude'
      | 'destinationLongitude'
      | 'departureDate'
      | 'returnDate'
      | 'oneWay',
      string
    >
  >;

export function readFlightValues(address: FlightFormAddress): FlightValues {
  const { departureDate: start = '', returnDate: end = '', oneWay } = address;
  const at = (place: 'origin' | 'destination') =>
    positionOf({
      latitude: address[`${place}Latitude`],
      longitude: address[`${place}Longitude`],
    });
  return {
    from: { text: address.origin ?? '', ...at('origin') },
    to: { text: address.destination ?? '', ...at('destination') },
    start,
    end,
    // "Flights to Rome on Friday" names no way back.
    oneWay: oneWay === 'true' || (!!start && !end),
    party: partyIn(address),
  };
}

/** The day of the way back, if there is one. After one way, the earlier day may have been overtaken. */
export const returnDay = ({ oneWay, start, end }: FlightValues): string =>
  oneWay || end < start ? '' : end;

/** What the traveller has yet to say, as the key of its text. */
export function missingIn(values: FlightValues) {
  const { from, to, start, oneWay } = values;
  if (!from.text.trim() || !to.text.trim()) return 'flight.enter_locations';
  if (!start) return 'flight.select_departure_date';
  return oneWay || returnDay(values) ? null : 'flight.select_return_date';
}

export function flightSearchOf(values: FlightValues): FlightSearchParams {
  const { from, to, start, oneWay, party } = values;
  return {
    start_location: from.text,
    end_location: to.text,
    start_date: start,
    // Kept for the form, which may be opened again to look for the way back as well.
    end_date: returnDay({ ...values, oneWay: false }),
    adults: party.adults,
    children_ages: party.children.join(','),
    one_way: oneWay,
    start_lat: from.latitude,
    start_lng: from.longitude,
    end_lat: to.latitude,
    end_lng: to.longitude,
  };
}
