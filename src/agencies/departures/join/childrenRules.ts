import { OLDEST_CHILD } from '@/offers/fields/party';
import type { DepartureChildren } from '@/records/departure';

const MOST_CHILDREN = 6;
const USUAL_AGE = 8;

const whole = (value: unknown) => Math.max(0, Math.trunc(Number(value)) || 0);

/** How many children may come along, and from which age; none when they can't. */
export function childrenLimits({ allowed, min_age, max_children }: DepartureChildren) {
  const youngest = whole(min_age);
  const most = Math.min(MOST_CHILDREN, whole(max_children));
  return allowed === true && most >= 1 && youngest <= OLDEST_CHILD ? { youngest, most } : null;
}

/** With so many children: the last ones go first. */
export const withCount = (ages: number[], count: number, youngest: number): number[] =>
  Array.from({ length: count }, (_, i) => ages[i] ?? Math.max(USUAL_AGE, youngest));
