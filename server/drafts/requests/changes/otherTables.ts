import { dietNotes } from '../../../planner/days/dietNotes';
import { feeds } from '../../../planner/guide/diets';
import { readDiets } from '../../../planner/reading/readDiets';
import { tell } from '../../../planner/words/said';
import { knownPlace } from '../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../trips/trips';
import { entriesOf } from '../../../trips/hours/dayEntries';
import { asks } from '../words/changeWords';
import { placesNamed } from '../words/findNamed';
import { withEntries } from '../hours/fitting';
import { withTableFor } from '../hours/mealTables';
import { moreFood } from './moreFood';
import { cityOfDay, daysAt, type Change, type Task } from '../plan';
import { without } from '../hours/squeeze';

/** The day with other tables, or free meals, where the kitchen lives from what they don't eat. */
function withOtherTables(task: Task, day: StoredDay): StoredDay {
  const { telling } = task;
  const city = cityOfDay(day);
  return entriesOf(day).reduce((now, entry) => {
    const found = entry.stop && knownPlace(entry.stop);
    if (!city || found?.type !== 'restaurant' || entry.stop!.booking) return now;
    if (feeds(found.place, telling.diets)) return now;
    const entries = entriesOf(now);
    const own = entries.filter(({ stop }) => stop?.stop_key === entry.stop!.stop_key);
    return withTableFor(task, now, own[0]!) ?? withEntries(now, without(entries, own), telling);
  }, day);
}

/** "We are vegetarian" */
export const otherTables: Change = (task) => {
  const { plain, plan, words, telling } = task;
  const { diets } = readDiets(plain);
  const { inPlan, others } = placesNamed(task);
  if (!diets.length || inPlan.length || others.length) return null;
  const now = { ...task, telling: { ...telling, diets: [...(telling.diets ?? []), ...diets] } };
  const told = dietNotes(diets).map((note) => tell(note, words));
  if (asks(plain, 'add', 'more')) {
    const fed = moreFood(now);
    if (fed) return 'plan' in fed ? { ...fed, told } : fed;
  }
  let changed = plan;
  for (const at of daysAt(task)) {
    const day = withOtherTables({ ...now, plan: changed }, changed.days[at]!);
    changed = { ...changed, days: changed.days.with(at, day) };
  }
  const isSame = changed.days.every((day, at) => day === plan.days[at]);
  return isSame ? { refused: told.join(' ') } : { plan: changed, told };
};
