import { entriesOf, rowOf } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { arrange, setTo } from '../hours/arrange';
import { limitsOf, withEntries } from '../hours/fitting';
import { whyNot } from '../hours/whyNot';
import type { Outcome, Standing, Work } from '../plan';
import { movePlace } from './movePlace';

/** When a visit of a part of the day begins. */
export const hours = {
  forenoon: [480, 715],
  afternoon: [780, 1045],
  evening: [1080, 1290],
  lateAfternoon: [960, 1080],
} as const;
const LATER = 60;
const EARLY_EVENING = 1020;
/** A stop between two hours of its day, or of the day that it shall go to. */
export function inPart(
  task: Work,
  meant: Standing,
  [start, last]: readonly [number, number],
  { isLater = false, isSunset = false } = {},
): Outcome | null {
  const { plan, telling } = task;
  const at = task.at ?? meant.at;
  const there = at === meant.at ? { plan } : movePlace(task, meant, at);
  if ('refused' in there) return there;
  const day = there.plan.days[at]!;
  const entry = entriesOf(day).find(({ stop }) => stop && rowOf(stop) === rowOf(meant.stop));
  if (!entry || entry.from === null) return null;
  if (entry.from >= start && entry.from <= last && !isLater) return there;
  // "Postpone it to this afternoon" isn't done by an earlier hour of that.
  const first = isLater ? Math.max(start, entry.from + LATER) : start;
  // Nobody is there before they have come.
  const now = limitsOf(day, telling).start;
  const others = entriesOf(day).filter(({ stop }) => stop !== entry.stop);
  const bestFrom = (begins: number, ends: number): StoredDay | null => {
    const from = Math.max(begins, now);
    const order = from <= ends && arrange(day, others, [{ entry, begins: [from, ends] }], task);
    // It stays there, whatever is asked for next.
    const kept =
      order && order.map((one) => (one.stop === entry.stop ? setTo(one, one.from!) : one));
    return kept ? withEntries(day, kept, telling) : null;
  };
  // In winter the sun sets before the evening has begun.
  const best = bestFrom(first, last) ?? (isSunset ? bestFrom(EARLY_EVENING, first) : null);
  return best
    ? { plan: { ...plan, days: there.plan.days.with(at, best) } }
    : whyNot(task, entry, at, first);
}
