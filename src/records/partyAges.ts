import type { Party } from './flightOffer';

/** Searches count everybody of this age among the adults. */
const ADULT = 18;

/** How old a child is on a day, or null for an adult. Both dates are "YYYY-MM-DD". */
export function childAgeOn(bornOn: string, day: string): number | null {
  const hasBirthdayToCome = day.slice(5, 10) < bornOn.slice(5, 10);
  const age = Number(day.slice(0, 4)) - Number(bornOn.slice(0, 4)) - Number(hasBirthdayToCome);
  return age < ADULT ? age : null;
}

/** One age for each of them, null for adults. */
export const partyOfAges = (childAges: (number | null)[]): Party => ({
  adults: childAges.filter((age) => age === null).length,
  children: childAges.flatMap((age) => age ?? []),
});

/** "2-5-7": the same for the same people, in whatever order they stand. */
export const partyKey = ({ adults, children }: Party): string =>
  [adults, ...[...children].sort((a, b) => a - b)].join('-');
