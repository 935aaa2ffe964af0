import { addDays } from '../../planner/guide/calendar';
import { areUnmoved, entriesOf } from '../../trips/hours/dayEntries';
import { withEntries } from '../hours/fitting';
import { rehome } from '../hours/rehome';
import { squeeze } from '../hours/squeeze';
import { isOver, type Outcome, type Plan, type Work } from '../plan';

/** The trip from another date on: what is closed then finds another day, if it can. */
export function beginOn(task: Work, fromDate: string): Outcome {
  const { plan, today, telling, words } = task;
  if (plan.begun?.length || isOver(plan.days[0]!, telling))
    return { refused: words.say('trip_begun', {}) };
  if (fromDate < today) return { refused: words.say('date_over', {}) };

  const dated = plan.days.map((day, index) => ({
    ...day,
    record: { ...day.record, date: addDays(fromDate, index) },
  }));
  if (plan.isCut) return { plan: { ...plan, days: dated, fromDate } };
  let changed: Plan = { days: dated, fromDate };
  for (const [index, day] of dated.entries()) {
    const before = entriesOf(changed.days[index]!);
    if (!before.some(({ stop }) => stop)) continue;
    const { entries, left } = squeeze(day, before, telling);
    if (areUnmoved(before, entries)) continue;
    const written = withEntries(changed.days[index]!, entries, telling);
    changed = { ...changed, days: changed.days.with(index, written) };
    changed = rehome({ ...task, plan: changed }, left, index);
  }
  return { plan: changed };
}
