import type { Party } from '@/records/flightOffer';

export const MOST_ADULTS = 9;
export const MOST_ROOMS = 8;
export const OLDEST_CHILD = 17;
/** Until somebody says how old the child is. */
const USUAL_AGE = 5;
/** Hotels are asked for a child that needs a bed. */
export const USUAL_HOTEL_AGE = 10;

/** With so many children: the last ones go first, and new ones have the usual age. */
export const withChildren = (party: Party, count: number, age = USUAL_AGE): Party => ({
  ...party,
  children: Array.from({ length: count }, (_, i) => party.children[i] ?? age),
});

/** Where a trip knows how old each child is, of none too, one sees who stays at home and who comes along. */
export const knownAges = (trip: {
  no_of_kids?: number | null;
  children_ages?: number[] | null;
}): number[] | undefined =>
  trip.children_ages?.length === (trip.no_of_kids ?? 0) ? trip.children_ages : undefined;

/** A trip knows how many come along, and the ages of children only where somebody has written them. */
export const partyOf = (
  adults: number | null | undefined,
  children: number | null | undefined,
  ages?: number[] | null,
  usualAge = USUAL_AGE,
): Party =>
  withChildren({ adults: Math.max(1, adults || 1), children: ages ?? [] }, children ?? 0, usualAge);
