import { minutesBetween } from '../../planner/guide/distance';
import type { Window } from '../../planner/guide/openHours';
import { entryAt, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import { spotOf } from '../../trips/hours/stopEntries';

const STEP = 5;

function wayBetween({ stop }: DayEntry, next: DayEntry): number {
  const [here, there] = [stop && spotOf(stop), next.stop && spotOf(next.stop)];
  return here && there ? minutesBetween(here, there) : 0;
}

/** Visits of a day, one after another, as long as they were where nothing follows so soon that they can't be. */
export const wholeVisits = (
  order: DayEntry[],
  before: DayEntry[],
  windowsOf: (entry: DayEntry) => Window[],
): DayEntry[] =>
  order.map((entry, at) => {
    const old = before.find((one) => isSame(one, entry));
    const next = order[at + 1];
    const { from, to } = entry;
    if (!old || !next || entry.meal || from === null) return entry;
    const open = windowsOf(entry).find(([opens, closes]) => opens <= from && to! <= closes);
    const latest = Math.floor((next.from! - wayBetween(entry, next)) / STEP) * STEP;
    const until = Math.min(from + old.to! - old.from!, latest, open?.[1] ?? to!);
    return until > to! ? entryAt(entry, from, until) : entry;
  });
