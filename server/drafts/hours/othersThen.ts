import { entriesOf, isSame, rowOf, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { isOver, isSameTown, visitsOf, type Plan, type Work } from '../plan';
import { notFull } from './askedHours';
import { withEntries, worthOf } from './fitting';
import { gapOn } from './gapElsewhere';
import { goesHome, lastVisit, overInTime } from './lastVisit';
import { missedIn } from './missed';
import { noticedOn } from './noticed';
import { rehome } from './rehome';
import { gapFor } from './roomFor';
import { canGo, isSet } from './whatStays';

const EVENING = 1140;

/** What has lost its day can still be seen when they are back, as far as there is time. */
const seenAfter = (plan: Plan, left: DayEntry[], on: number, back: number, task: Work): Plan =>
  left.reduce((now, entry) => {
    const isSeen = now.days.some((day) => entriesOf(day).some((one) => isSame(one, entry)));
    const day = now.days[on]!;
    const filled = isSeen || entry.meal ? null : gapFor(day, entry, task, [back, EVENING]);
    return filled
      ? { ...now, days: now.days.with(on, withEntries(day, filled.entries, task.telling)) }
      : now;
  }, plan);

/** What has lost its day in free hours of others, for which nothing else moves, but not of the last day. */
function inGaps(task: Work, plan: Plan, left: DayEntry[], on: number): Plan {
  const { telling } = task;
  const staying = notFull(plan.days, [...plan.days.keys()]).filter((at) => {
    const day = plan.days[at]!;
    const isOpen = at !== on && !isOver(day, telling) && !goesHome(day);
    return isOpen && isSameTown(day, plan.days[on]!);
  });
  return left
    .filter((one) => !one.meal)
    .reduce((now, one) => {
      const [gap] = staying.flatMap((at) => gapOn(one, at, { ...task, plan: now }) ?? []);
      if (!gap) return now;
      const day = withEntries(now.days[gap.at]!, gap.entries, telling);
      return { ...now, days: now.days.with(gap.at, day) };
    }, plan);
}

/** So much worse is each minute by which they are late for their flight. */
const LATE = 3;
const lateness = (before: StoredDay[], after: StoredDay[]): number =>
  before.reduce((sum, day, at) => {
    const late = goesHome(day) ? lastVisit(entriesOf(after[at]!)) - overInTime(day) : 0;
    return sum + LATE * Math.max(0, late);
  }, 0);

/**
 * What stood on a day out of town on other days of its town, or on that day when they are `back`: as the least of it
 * is missed, and of the others noticed.
 */
export function othersThen(
  task: Work,
  out: Plan,
  left: DayEntry[],
  on: number,
  back: number,
  mayReplace: boolean,
): Plan {
  const rest = (plan: Plan, all = left) => {
    const stands = plan.days.flatMap(visitsOf).map(rowOf);
    const homeless = all.filter(({ stop }) => !stands.includes(rowOf(stop!)));
    return rehome({ ...task, plan }, homeless, on, undefined, mayReplace);
  };
  // Nobody leaves out the Uffizi for a square that was to be seen after it.
  const day = out.days[on]!;
  const kept = entriesOf(day);
  const later = kept.filter((one) => canGo(one) && !isSet(one));
  const others = kept.filter((one) => !later.includes(one));
  const bare = withEntries(day, others, task.telling);
  const byWorth = [...left.filter(canGo), ...later].sort(
    (one, other) => worthOf(other.stop!) - worthOf(one.stop!),
  );
  const ways = [
    rest(seenAfter({ ...out, days: out.days.with(on, bare) }, byWorth, on, back, task), [
      ...left,
      ...later,
    ]),
    seenAfter(rest(out), left, on, back, task),
    rest(seenAfter(out, left, on, back, task)),
    rest(seenAfter(inGaps(task, out, left, on), left, on, back, task)),
  ];
  const costOf = (way: Plan) =>
    missedIn(task.plan, way, on) +
    noticedOn(out.days, way.days) +
    lateness(task.plan.days, way.days);
  const [best] = ways
    .map((way) => ({ way, cost: costOf(way) }))
    .sort((one, other) => one.cost - other.cost);
  return best!.way;
}
