import type { FlightSearchParams } from '@/records/flightOffer';

/** "4,7" */
export const agesIn = (list: string): number[] =>
  list
    .split(',')
    .filter((age) => age.trim())
    .map(Number);

/** Among how many people the price of a search is shared. */
export function travellersOf({
  adults,
  children_ages,
}: Pick<FlightSearchParams, 'adults' | 'children_ages'>): number {
  return Math.max(1, (adults || 1) + agesIn(children_ages).length);
}
