import type { Window } from '../../planner/guide/openHours';

/** How much of a visit there has to be time for before it closes. */
const HALF = 0.5;

/** Whether a visit of so many minutes can begin between two minutes of a day, or at least half of it. */
export const opensBetween = (
  open: Window[],
  [first, last]: Readonly<Window>,
  minutes: number,
  share = HALF,
): boolean =>
  open.some(([from, to]) => from <= last && Math.max(first, from) + minutes * share <= to);
