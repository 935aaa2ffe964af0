import { entriesOf, rowOf } from '../../trips/hours/dayEntries';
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
} as const;

/** When an evening out is over, if it can be. */
const NIGHT = 1290;

/** A stop between two hours of its day, or of the day that it shall go to. */
export function inPart(
  task: Work,
  meant: Standing,
  [start, last]: readonly [number, number],
  /** Who comes for the sunset is there when it gets dark. */
  isDusk = false,
): Outcome | null {
  const { plan, telling } = task;
  const at = task.at ?? meant.at;
  const there = at === meant.at ? { plan } : movePlace(task, meant, at);
  if ('refused' in there) return there;
  const day = there.plan.days[at]!;
  const old = entriesOf(day).find(({ stop }) => stop && rowOf(stop) === rowOf(meant.stop));
  if (!old || old.from === null) return null;
  const entry = isDusk ? setTo(old, old.from) : old;
  if (old.from >= start && old.from <= last) return there;
  // Nobody is there before they have come.
  const now = limitsOf(day, telling).start;
  const others = entriesOf(day).filter(({ stop }) => stop !== old.stop);
  const from = Math.max(start, now);
  // Nobody is out till late who can have dinner afterwards.
  const early = Math.min(last, NIGHT - (old.to! - old.from));
  const arranged = (until: number) =>
    from <= until ? arrange(day, others, [{ entry, begins: [from, until] }], task) : null;
  const order = arranged(early) ?? arranged(last);
  if (!order) return whyNot(task, entry, at, start);
  // It stays there, whatever is asked for next.
  const kept = order.map((one) => (one.stop === entry.stop ? setTo(one, one.from!) : one));
  return { plan: { ...plan, days: there.plan.days.with(at, withEntries(day, kept, telling)) } };
}
