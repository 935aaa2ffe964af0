import { awayFrom, isAtSea, isOver, isSameTown, mostVisits, visitsOf } from '../changes/plan';
import { arrange, ANY } from '../changes/apply/arrange';
import { byWorth, except, isVisit } from '../changes/apply/entries';
import { entriesOf, type DayEntry } from '../trips/day/dayEntries';
import type { Telling } from '../trips/day/dayTitle';
import { spotOf } from '../trips/day/stopEntries';
import type { StoredDay } from '../trips/trips';

interface Limits {
  start: number;
  end: number;
}

/** A day with what there is time for between two hours, the best of it, and the entries that have to go. */
export function cutDay(
  day: StoredDay,
  telling: Telling,
  { start, end }: Limits,
): { day: StoredDay; left: DayEntry[] } {
  const all = entriesOf(day);
  const timed = all.filter(({ from }) => from !== null);
  if (timed.every(({ from, to }) => from! >= start && to! <= end)) return { day, left: [] };
  const fit = (entries: DayEntry[]) => arrange({ telling }, day, entries, { since: start });
  let kept = except(all, ...timed.filter((one) => !fit([one])));
  for (;;) {
    const now = fit(kept);
    if (now) return { day: now, left: except(timed, ...kept) };
    const going = [
      ...kept.filter(isVisit).sort(byWorth),
      ...kept.filter((one) => !isVisit(one) && one.from !== null),
    ];
    if (!going.length) return { day, left: [] };
    kept = except(kept, going.find((one) => fit(except(kept, one))) ?? going[0]);
  }
}

/** The days with a visit that has lost its own on the nearest one in the same town that has room, if there is any. */
export function rehoused(
  days: StoredDay[],
  entry: DayEntry,
  from: StoredDay,
  telling: Telling,
): StoredDay[] {
  const spot = entry.stop && spotOf(entry.stop);
  const awayOn = (at: number) => (spot ? awayFrom(days[at], spot) : 0) + visitsOf(days[at]).length;
  const open = [...days.keys()].filter((at) => {
    const day = days[at];
    const isFull = visitsOf(day).length >= mostVisits || !!day.content.asked?.isFull;
    return !isFull && !isAtSea(day) && !isOver(day, telling) && isSameTown(day, from);
  });
  for (const at of open.sort((one, other) => awayOn(one) - awayOn(other))) {
    const day = days[at];
    const begins = new Map([[entry, ANY]]);
    const now = arrange({ telling }, day, [...entriesOf(day), entry], { begins });
    if (now) return days.with(at, now);
  }
  return days;
}
