import { minutesBetween } from '../../planner/guide/distance';
import { windowFor, type Window } from '../../planner/guide/openHours';
import { entryAt, isSame, type DayEntry } from '../../trips/hours/dayEntries';
import { spotOf } from '../../trips/hours/stopEntries';
import { isSet } from './whatStays';

const STEP = 5;

function wayBetween({ stop }: DayEntry, next: DayEntry): number {
  const [here, there] = [stop && spotOf(stop), next.stop && spotOf(next.stop)];
  return here && there ? minutesBetween(here, there) : 0;
}

const inSteps = (minutes: number) => Math.floor(minutes / STEP) * STEP;

/** Visits of a day, one after another, as long as they were, where what follows needn't wait for that or can. */
export function wholeVisits(
  order: DayEntry[],
  before: DayEntry[],
  windowsOf: (entry: DayEntry) => Window[],
  /** When the day is over. */
  end: number,
): DayEntry[] {
  const whole = [...order];
  const closes = (entry: DayEntry) =>
    windowFor(windowsOf(entry), entry.from!, entry.to!)?.[1] ?? entry.to!;
  const isFree = (one: DayEntry) =>
    !one.meal && !isSet(one) && before.some((old) => isSame(old, one));
  /** How much later something can be for what comes before it. */
  const slackOf = (at: number) => {
    const [one, next] = [whole[at]!, whole[at + 1]];
    if (!isFree(one)) return 0;
    const latest = next ? next.from! - wayBetween(one, next) : end;
    return Math.max(0, Math.min(latest, closes(one)) - one.to!);
  };
  for (let at = order.length - 1; at >= 0; at -= 1) {
    const [entry, next] = [whole[at]!, whole[at + 1]];
    const old = before.find((one) => isSame(one, entry));
    const { from, to } = entry;
    if (!old || entry.meal || from === null) continue;
    const way = next ? wayBetween(entry, next) : 0;
    const latest = next ? inSteps(next.from! + inSteps(slackOf(at + 1)) - way) : end;
    const until = Math.min(from + old.to! - old.from!, latest, closes(entry));
    if (until <= to!) continue;
    whole[at] = entryAt(entry, from, until);
    const by = next ? Math.ceil((until + way - next.from!) / STEP) * STEP : 0;
    if (next && by > 0) whole[at + 1] = entryAt(next, next.from! + by, next.to! + by);
  }
  return whole;
}
