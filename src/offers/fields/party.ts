import type { Party } from '@/records/flightOffer';

export const MOST_ADULTS = 9;
export const OLDEST_CHILD = 17;
/** Until somebody says how old the child is. */
const USUAL_AGE = 5;

/** With so many children: the last ones go first, and new ones have the usual age. */
export const withChildren = (party: Party, count: number): Party => ({
  ...party,
  children: Array.from({ length: count }, (_, i) => party.children[i] ?? USUAL_AGE),
});

/** A trip only knows how many come along. */
export const partyOf = (
  adults: number | null | undefined,
  children: number | null | undefined,
): Party => withChildren({ adults: Math.max(1, adults || 1), children: [] }, children ?? 0);
