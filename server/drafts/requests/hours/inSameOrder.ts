import { mealIn } from '../../../planner/days/mealTexts';
import { minutesBetween } from '../../../planner/guide/distance';
import { entryAt, type DayEntry } from '../../../trips/hours/dayEntries';
import { windowsOf } from '../../../trips/hours/fitDay';
import { frameIn, spotOf } from '../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../trips/trips';
import { limitsOf } from './fitting';
import type { Task } from '../plan';

const STEP = 5;
/** When people sit down to a meal, at the earliest and at the latest. */
const tables = { lunch: [690, 900], dinner: [1080, 1320] } as const;
/** So much earlier a visit may be, and so much a meal may shift. */
const [EARLIER, HUNGRY] = [150, 60];

const inSteps = (minutes: number) => Math.ceil(minutes / STEP) * STEP;

interface Options {
  earliest?: number;
  /** What stays behind the one at its own hour. */
  stays?: (entry: DayEntry) => boolean;
}

/**
 * The entries of a day about one that stands at an hour of its own, as near as they can be to where they
 * were: those that come before it as soon as they can, and those behind it no sooner than planned. Null
 * when something would be closed.
 */
export function inSameOrder(
  day: StoredDay,
  entries: DayEntry[],
  fixed: DayEntry | null,
  { telling }: Task,
  { earliest = 0, stays = () => false }: Options = {},
): DayEntry[] | null {
  const frame = frameIn(day.record.date, telling.month);
  const { start, end } = limitsOf(day, telling);
  const done: DayEntry[] = [];
  let free = Math.max(start, earliest);
  let spot: ReturnType<typeof spotOf> | undefined;
  const wayTo = (entry: DayEntry) => {
    const there = entry.stop && spotOf(entry.stop);
    return spot && there ? minutesBetween(spot, there) : 0;
  };
  const put = (entry: DayEntry, from: number) => {
    const to = from + entry.to! - entry.from!;
    done.push(from === entry.from ? entry : entryAt(entry, from, to));
    spot = (entry.stop && spotOf(entry.stop)) ?? spot;
    free = to;
  };
  const isGood = (entry: DayEntry, from: number) => {
    const to = from + entry.to! - entry.from!;
    const meal = mealIn(entry.html);
    const isHungry =
      !meal ||
      from === entry.from ||
      (Math.abs(from - entry.from!) <= HUNGRY &&
        from >= tables[meal][0] &&
        from <= tables[meal][1]);
    return (
      isHungry &&
      to <= end &&
      (from === entry.from ||
        windowsOf(entry, frame).some(([open, close]) => open <= from && to <= close))
    );
  };
  let left = fixed;
  const timed = entries.filter(({ from }) => from !== null);
  for (const entry of timed.sort((one, other) => one.from! - other.from!)) {
    const soonest = () => inSteps(free + wayTo(entry));
    const length = entry.to! - entry.from!;
    if (left) {
      const back =
        left.stop && entry.stop ? minutesBetween(spotOf(entry.stop)!, spotOf(left.stop)!) : 0;
      const latest = left.from! - length - back;
      const from = Math.min(entry.from!, Math.floor(latest / STEP) * STEP);
      const isBefore =
        !stays(entry) && from >= soonest() && from >= entry.from! - EARLIER && isGood(entry, from);
      if (isBefore) {
        put(entry, from);
        continue;
      }
      if (left.from! < inSteps(free + wayTo(left))) return null;
      put(left, left.from!);
      left = null;
    }
    const from = Math.max(entry.from!, soonest());
    if (!isGood(entry, from)) return null;
    put(entry, from);
  }
  if (left) {
    if (left.from! < inSteps(free + wayTo(left))) return null;
    put(left, left.from!);
  }
  return [...entries.filter(({ from }) => from === null), ...done];
}
