import { dietNotes } from '../../planner/days/dietNotes';
import { feeds } from '../../planner/guide/diets';
import type { Diet } from '../../planner/words/lexicon';
import { tell } from '../../planner/words/said';
import { entriesOf } from '../../trips/hours/dayEntries';
import { knownPlace } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { withEntries } from '../hours/fitting';
import { withTableFor } from '../hours/mealTables';
import { isUsual } from '../hours/newMeal';
import { without } from '../hours/squeeze';
import { cityOfDay, daysAt, type Outcome, type Work } from '../plan';

/** The day with other tables, or free meals, where the kitchen lives from what they don't eat. */
function withOtherTables(task: Work, day: StoredDay): StoredDay {
  const { telling } = task;
  const city = cityOfDay(day);
  return entriesOf(day).reduce((now, entry) => {
    const found = entry.stop && knownPlace(entry.stop);
    if (!city || found?.type !== 'restaurant' || entry.stop!.booking) return now;
    if (feeds(found.place, telling.diets)) return now;
    const entries = entriesOf(now);
    const own = entries.filter(({ stop }) => stop?.stop_key === entry.stop!.stop_key);
    return (
      withTableFor(task, now, own[0]!, isUsual) ?? withEntries(now, without(entries, own), telling)
    );
  }, day);
}

const eatingOnly = <Own extends Work>(task: Own, diets: Diet[]): Own => ({
  ...task,
  telling: { ...task.telling, diets: [...(task.telling.diets ?? []), ...diets] },
});

/** Other tables wherever the kitchen isn't for people who eat like that. */
export function withTablesFor(task: Work, diets: Diet[]): Outcome {
  const { plan, words } = task;
  const now = eatingOnly(task, diets);
  const told = dietNotes(diets).map((note) => tell(note, words));
  let changed = plan;
  for (const at of daysAt(task)) {
    const day = withOtherTables({ ...now, plan: changed }, changed.days[at]!);
    changed = { ...changed, days: changed.days.with(at, day) };
  }
  const isSame = changed.days.every((day, at) => day === plan.days[at]);
  return isSame ? { refused: told.join(' ') } : { plan: changed, told };
}
