/*
 * Turns a cost estimate into the low and high that one traveller pays. Values for each win;
 * otherwise both totals are divided by a head count that never falls below one.
 */
import type { CostEstimate } from '@/records/tripReports';

type Count = number | string | null | undefined;
export interface Travelers {
  adults?: Count;
  children?: Count;
}

const DEFAULT_ADULTS = 2;
const DEFAULT_CHILDREN = 0;

/**
 * Only a missing count gets the default: '3' reads as 3, while a text that is no number counts as
 * 0.
 */
const read = (count: Count, missing: number): number =>
  count === undefined || count === null || count === '' ? missing : Number(count) || 0;

/** How many share the cost: at least one. */
export function travelerCount(adults: Count, children: Count): number {
  const count = read(adults, DEFAULT_ADULTS) + read(children, DEFAULT_CHILDREN);
  return count > 0 ? count : 1;
}

/** What one traveller pays, from an estimate for each or for all of them together. */
export function perPersonRange(
  estimate: CostEstimate | null | undefined,
  travelers?: Travelers | null,
): { low: number; high: number } | null {
  if (!estimate) return null;
  const { per_person_low, per_person_high } = estimate;
  if (typeof per_person_low === 'number' && typeof per_person_high === 'number')
    return { low: per_person_low, high: per_person_high };
  const low = estimate.total_low ?? estimate.total_cost_low;
  const high = estimate.total_high ?? estimate.total_cost_high;
  if (typeof low !== 'number' || typeof high !== 'number') return null;
  // The estimate's own travellers replace the others whole: `{ adults: '3' }` beside a family with
  // a child gives 3 + 0 heads, so 900 becomes 300.
  const { adults, children } = estimate.travelers ?? travelers ?? {};
  const count = travelerCount(adults, children);
  return { low: Math.round(low / count), high: Math.round(high / count) };
}
