import type { Telling } from '../../trips/hours/dayTitle';
import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import { withEntries } from './fitting';
import { todayIn, isOver, type Plan, type Standing } from '../plan';

/** Whether the traveller has been there, or has had the time to. */
export const isBehind = ({ stop, at }: Standing, { days, begun = [] }: Plan, telling: Telling) =>
  isOver(days[at]!, telling) || begun.some((one) => one.stop === stop);

/**
 * A plan in which today holds only what is still to come, and how to put the rest back. What has begun
 * and isn't over is still to come where it `isPutOff`.
 */
export function openPlan(plan: Plan, telling: Telling, isPutOff: (entry: DayEntry) => boolean) {
  const { now } = telling;
  const at = todayIn(plan, telling);
  const today = plan.days[at];
  const entries = today ? entriesOf(today) : [];
  const last = entries.findLastIndex(({ from }) => from !== null && from <= now!.minutes);
  const isOpen = (entry: DayEntry) => (entry.to ?? 0) > now!.minutes && isPutOff(entry);
  const before = entries.slice(0, last + 1).filter((entry) => !isOpen(entry));
  if (!today || !before.length) return { plan, telling, whole: (changed: Plan) => changed };
  // What has begun may still take a while.
  const minutes = Math.max(now!.minutes, ...before.map(({ to }) => to ?? 0));
  const left = entries.filter((entry) => !before.includes(entry));
  const rest = withEntries(today, left, telling);
  return {
    plan: {
      ...plan,
      days: plan.days.with(at, rest),
      begun: before.flatMap(({ stop }) => (stop ? [{ stop, at }] : [])),
    },
    telling: { ...telling, now: { ...now!, minutes } },
    whole(changed: Plan): Plan {
      const day = changed.days[at]!;
      const { asked } = day.content;
      const own = { ...today, content: { ...today.content, asked } };
      const whole =
        day === rest ? today : withEntries(own, [...before, ...entriesOf(day)], telling);
      return { ...changed, days: changed.days.with(at, whole) };
    },
  };
}
