import { rowOf } from '../../trips/hours/dayEntries';
import { visitsOf, type Plan } from '../plan';
import { worthOf } from './fitting';

/** What is missed of the one that all come for, and how much faster that falls than its rank. */
const [MOST, POWER] = [2000, 20];

/** How much is missed that a changed plan has no longer; what another day loses than the one it is about counts more. */
export function missedIn(before: Plan, { days }: Plan, on?: number): number {
  const left = days.flatMap(visitsOf).map(rowOf);
  return before.days
    .flatMap((day, at) => visitsOf(day).map((stop) => ({ stop, at })))
    .filter(({ stop }) => !left.includes(rowOf(stop)))
    .reduce((sum, { stop, at }) => {
      const missed = MOST * Math.min(1, worthOf(stop) / 100) ** POWER;
      return sum + missed * (on === undefined || at === on ? 1 : MOST);
    }, 0);
}
