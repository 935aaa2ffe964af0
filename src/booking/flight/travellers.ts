import type { LocaleCode } from '@/core/texts/locales';
import { MOST_ADULTS } from '@/offers/fields/party';
import { agesIn } from '@/offers/prices/travellers';
import type { FlightPassenger, HotelGuest, SavedPassenger } from '@/records/booking';
import { childAgeOn } from '@/records/partyAges';
import type { User } from '@/records/user';
import { clock } from '@/platform/clock/clock';

import { readBirthDate } from '../travellers/birthDate';
import { isEmail, isPhoneNumber, plainPhoneNumber } from '../travellers/contact';
import { ownContact } from '../travellers/ownContact';

/** `born_on` as it is typed, until a booking needs it. */
export interface Traveller extends Omit<FlightPassenger, 'title' | 'gender'> {
  /** Nobody is taken for one or the other: a wrong title on a ticket costs money. */
  gender: FlightPassenger['gender'] | null;
  /** The age that the search has given. Null for an adult. */
  childAge: number | null;
  /** Whether to keep them for the next booking. */
  isSaved: boolean;
}

export const MAX_CHECKOUT_TRAVELERS = 9;

export const newTraveller = (childAge: number | null = null): Traveller => ({
  given_name: '',
  family_name: '',
  born_on: '',
  gender: null,
  email: '',
  phone_number: '',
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

/** Whoever was typed before takes the place of the next one of their age. */
export function withTyped(travellers: Traveller[], typed: Traveller[]): Traveller[] {
  const left = [...typed];
  return travellers.map((one) => {
    const at = left.findIndex(({ childAge }) => childAge === one.childAge);
    return at < 0 ? one : left.splice(at, 1)[0];
  });
}

/** On the day of the flight, by their birth date once that is known. Null for an adult. */
export function childAgeOf(
  { born_on, childAge }: Traveller,
  locale: LocaleCode,
  day?: string,
): number | null {
  const born = bornOn(born_on, locale);
  return born && day ? childAgeOn(born, day) : childAge;
}

/** Nobody sells a flight to children alone. */
export const canRemove = (childAges: (number | null)[], position: number): boolean =>
  childAges.some((age, i) => age === null && i !== position);

/** What somebody is known by already stays where the saved entry says nothing. */
export function filledFrom(
  traveller: Traveller,
  { id: _, title: __, ...saved }: SavedPassenger,
): Traveller {
  return {
    ...traveller,
    ...saved,
    email: saved.email || traveller.email,
    phone_number: saved.phone_number || traveller.phone_number,
    isSaved: false,
  };
}

/** Whoever books for themselves again is known by what was saved of them. What they have typed stays. */
export function withOwnSaved(travellers: Traveller[], saved: SavedPassenger[]): Traveller[] {
  const [first, ...others] = travellers;
  const nameOf = (one: HotelGuest) =>
    `${one.given_name} ${one.family_name}`.trim().toLocaleLowerCase();
  const own = saved.findLast((one) => nameOf(one) === nameOf(first));
  const isTyped = !!(first.phone_number || first.born_on || first.gender);
  return own && !isTyped ? [filledFrom(first, own), ...others] : travellers;
}

/** In the order of the form. */
const ASKED = ['given_name', 'family_name', 'email', 'phone_number', 'born_on', 'gender'] as const;
export type Asked = (typeof ASKED)[number];

type Fault = 'missing' | 'not_latin' | 'no_email' | 'no_phone' | 'no_date';

const LATIN = /^[\p{Script=Latin}\p{M}\s'’.-]+$/u;

/** What is wrong with a field. `locale` says in which order a date is written. */
export function faultOf(traveller: Traveller, field: Asked, locale: LocaleCode): Fault | null {
  const value = traveller[field]?.trim();
  if (!value) return 'missing';
  switch (field) {
    case 'email':
      return isEmail(value) ? null : 'no_email';
    case 'phone_number':
      return isPhoneNumber(value) ? null : 'no_phone';
    case 'born_on':
      return bornOn(value, locale) ? null : 'no_date';
    case 'gender':
      return null;
    default:
      return LATIN.test(value) ? null : 'not_latin';
  }
}

export interface Problem {
  /** From 0. */
  position: number;
  field: Asked;
  fault: Fault;
}

/** The first thing that is wrong, from the first traveller to the last. */
export function problemOf(travellers: Traveller[], locale: LocaleCode): Problem | null {
  for (const [position, traveller] of travellers.entries())
    for (const field of ASKED) {
      const fault = faultOf(traveller, field, locale);
      if (fault) return { position, field, fault };
    }
  return null;
}

export const bornOn = (typed: string, locale: LocaleCode): string | null =>
  readBirthDate(typed, locale, new Date(clock.now()).toISOString().slice(0, 10));

/** As the backend reads them, once nothing is wrong any more. */
export const passengerOf = (
  { childAge, isSaved, gender, ...traveller }: Traveller,
  locale: LocaleCode,
): FlightPassenger => ({
  ...traveller,
  email: traveller.email.trim(),
  phone_number: plainPhoneNumber(traveller.phone_number),
  title: gender === 'f' ? 'ms' : 'mr',
  gender: gender ?? 'm',
  born_on: bornOn(traveller.born_on, locale) ?? traveller.born_on,
});
