import type { TripStop } from '../../../../src/records/trip';
import type { TripWords } from '../../../planner/words/tripWords';
import { entriesOf, rowOf } from '../../../trips/hours/dayEntries';
import type { StoredDay } from '../../../trips/trips';
import { visitsOf } from '../../plan';

/**
 * Two days that have changed places with all that there is to see on them, from 1, and the line that says so. What is
 * closed then was `told` of already.
 */
export function turnedDays(
  before: StoredDay[],
  after: StoredDay[],
  { say }: TripWords,
  told: string[],
) {
  const isTold = ({ name }: TripStop) => !!name && told.some((line) => line.includes(name));
  const sightsOn = (day: StoredDay): string =>
    entriesOf(day)
      .flatMap(({ stop, meal }) => (stop && !meal && !isTold(stop) ? rowOf(stop) : []))
      .sort()
      .join();
  const kept = after.flatMap(visitsOf).map(rowOf);
  const isWhole = before
    .flatMap(visitsOf)
    .every((stop) => kept.includes(rowOf(stop)) || isTold(stop));
  const [old, now] = [before, after].map((days) => days.map(sightsOn));
  const one = old!.findIndex((sights, at) => !!sights && sights !== now![at]);
  const other = now!.indexOf(old![one]!);
  const isTurned = one >= 0 && other >= 0 && !!old![other] && now![one] === old![other];
  return isWhole && isTurned
    ? {
        days: [one + 1, other + 1],
        told: [say('days_turned', { one: one + 1, other: other + 1 })],
      }
    : { days: [], told: [] };
}
