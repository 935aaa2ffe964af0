import type { Window } from '../../planner/guide/openHours';
import { entriesOf, rowOf, type DayEntry } from '../../trips/hours/dayEntries';
import { windowsOf } from '../../trips/hours/fitDay';
import { frameIn } from '../../trips/hours/stopEntries';
import { arrange } from '../hours/arrange';
import { limitsOf, withEntries } from '../hours/fitting';
import { whyNot } from '../hours/whyNot';
import type { Outcome, Standing, Work } from '../plan';
import type { StoredDay } from '../../trips/trips';

const SOON = 45;

/** When a visit is the first of its day: as the day begins, or as it opens. */
export function firstThing(day: StoredDay, entry: DayEntry, telling: Work['telling']): Window {
  const { start } = limitsOf(day, telling);
  const open = windowsOf(entry, frameIn(day.record.date, telling.month))[0]?.[0] ?? 0;
  return [Math.max(start, open), Math.max(start, open) + SOON];
}

/** A stop at the beginning of its day. */
export function putFirst(task: Work, { stop, at }: Standing): Outcome {
  const { plan, telling } = task;
  const day = plan.days[at]!;
  const entries = entriesOf(day);
  const isMeant = (one: DayEntry) => !!one.stop && rowOf(one.stop) === rowOf(stop);
  const entry = entries.find(isMeant)!;
  const begins: Window = [0, firstThing(day, entry, telling)[1]];
  const others = entries.filter((one) => one !== entry);
  const order = arrange(day, others, [{ entry, begins }], task);
  const first = order?.find(({ from }) => from !== null);
  if (!first || !isMeant(first)) return whyNot(task, entry, at);
  return { plan: { ...plan, days: plan.days.with(at, withEntries(day, order!, telling)) } };
}
