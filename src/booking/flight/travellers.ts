import { MOST_ADULTS } from '@/offers/fields/party';
import { agesIn } from '@/offers/prices/travellers';
import type { FlightPassenger, SavedPassenger } from '@/records/booking';
import type { Party } from '@/records/flightOffer';
import type { User } from '@/records/user';

import { ownContact } from '../travellers/ownContact';

export interface Traveller extends FlightPassenger {
  /** The age that the search has given. Null for an adult. */
  childAge: number | null;
  /** Whether to keep them for the next booking. */
  isSaved: boolean;
}

export const MAX_CHECKOUT_TRAVELERS = 9;

export const newTraveller = (childAge: number | null = null): Traveller => ({
  ...{ title: 'mr', gender: 'm', given_name: '', family_name: '' },
  ...{ born_on: '', email: '', phone_number: '' },
  childAge,
  isSaved: true,
});

/** One for each of the search, the adults first: the traveller is the first of them. */
export function travellersOf(
  adults = '',
  childrenAges = '',
  user: User | null = null,
): Traveller[] {
  // A link may ask for any number.
  const count = Math.min(parseInt(adults, 10) || 1, MOST_ADULTS);
  const others = Array.from({ length: count - 1 }, () => newTraveller());
  return [
    { ...newTraveller(), ...ownContact(user) },
    ...others,
    ...agesIn(childrenAges).map(newTraveller),
  ];
}

export const partyOf = (travellers: Traveller[]): Party => ({
  adults: travellers.filter(({ childAge }) => childAge === null).length,
  children: travellers.flatMap(({ childAge }) => childAge ?? []),
});

/** Nobody sells a flight to children alone. */
export const canRemove = (travellers: Traveller[], { childAge }: Traveller): boolean =>
  childAge !== null || partyOf(travellers).adults > 1;

/** What somebody is known by already stays where the saved entry says nothing. */
export function filledFrom(traveller: Traveller, { id: _, ...saved }: SavedPassenger): Traveller {
  return {
    ...traveller,
    ...saved,
    email: saved.email || traveller.email,
    phone_number: saved.phone_number || traveller.phone_number,
    isSaved: false,
  };
}

const ASKED = ['given_name', 'family_name', 'born_on', 'email', 'phone_number'] as const;

export type Problem = 'fill_all_fields' | 'invalid_date';

/** The first thing that is wrong, from the first traveller to the last. */
export function problemOf(travellers: Traveller[]): Problem | null {
  for (const traveller of travellers) {
    if (ASKED.some((field) => !traveller[field])) return 'fill_all_fields';
    if (!/^\d{4}-\d{2}-\d{2}$/.test(traveller.born_on)) return 'invalid_date';
  }
  return null;
}

/** As the backend reads them. */
export const passengerOf = ({ childAge, isSaved, ...passenger }: Traveller): FlightPassenger =>
  passenger;
