import type { FlightSearchParams } from '@/records/flightOffer';

/** Among how many people the price of a search is shared. */
export function travellersOf({
  adults,
  children_ages,
}: Pick<FlightSearchParams, 'adults' | 'children_ages'>): number {
  const children = children_ages.split(',').filter((age) => age.trim()).length;
  return Math.max(1, (adults || 1) + children);
}
