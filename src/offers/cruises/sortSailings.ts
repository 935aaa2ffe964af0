/*
 * Sorts sailings by one of three keys, with the departure date to settle ties. Sailings that lack
 * the value sorted by go last.
 */
import type { CruiseSailing } from '@/records/cruiseSailing';

import { sailingPrice } from './cabins';

export const SAILING_ORDERS = ['cheapest', 'soonest', 'per_night'] as const;
export type SailingOrder = (typeof SAILING_ORDERS)[number];

const priceOf = (sailing: CruiseSailing) => sailingPrice(sailing) ?? Infinity;

const KEYS: Record<SailingOrder, (sailing: CruiseSailing) => number | string> = {
  cheapest: priceOf,
  // As text, '9999' comes after ISO dates of the years in use.
  soonest: ({ sail_date }) => sail_date || '9999',
  // Missing or 0 nights would make the division meaningless.
  per_night: (sailing) => (sailing.nights ? priceOf(sailing) / sailing.nights : Infinity),
};

/** Of those that are alike, the one that leaves first comes first. */
export function sortSailings(
  sailings: readonly CruiseSailing[],
  order: SailingOrder = 'cheapest',
): CruiseSailing[] {
  const key = KEYS[order];
  // Compares instead of subtracting: Infinity - Infinity is NaN, while here two unpriced sailings
  // are equal and go on to the date.
  const compare = <T extends number | string>(a: T, b: T) => (a < b ? -1 : a > b ? 1 : 0);
  // Sorting works in place, so a copy keeps the caller's list as it was.
  return [...sailings].sort(
    (a, b) => compare(key(a), key(b)) || compare(a.sail_date ?? '', b.sail_date ?? ''),
  );
}
