import { addDays } from '../../planner/guide/calendar';
import { areUnmoved, entriesOf, isSame } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { limitsOf } from '../hours/fitting';
import { rehome } from '../hours/rehome';
import { squeeze } from '../hours/squeeze';
import { isClosedOn } from '../hours/whyNot';
import { isOver, type Outcome, type Plan, type Work } from '../plan';
import { openThen } from './openThen';
import { isTable } from './tables';

/** What is closed on the dates of these days, and where it is instead. */
function closedTold(dated: StoredDay[], now: Plan, { telling, words }: Work): string[] {
  return dated.flatMap((day, at) =>
    entriesOf(day)
      .filter((entry) => entry.stop && isClosedOn(day, entry, telling))
      .map((entry) => {
        const place = { place: entry.stop!.name ?? '', day: at + 1 };
        if (isTable(entry)) return words.say('table_closed', place);
        const on = now.days.findIndex((one) => entriesOf(one).some((own) => isSame(own, entry)));
        return on < 0
          ? words.say('closed_so_gone', place)
          : words.say('closed_so_on', { ...place, on: on + 1 });
      }),
  );
}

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
    if (areUnmoved(before, squeeze(day, before, telling).entries)) continue;
    const now = changed.days[index]!;
    const { day: open, left } = openThen({ ...task, plan: changed }, now, limitsOf(now, telling));
    changed = { ...changed, days: changed.days.with(index, open) };
    changed = rehome({ ...task, plan: changed }, left, index);
  }
  return { plan: changed, told: closedTold(dated, changed, task) };
}
