import type { Meal } from '../../planner/days/dayTask.types';
import { dietNotes } from '../../planner/days/dietNotes';
import { cooksFor, feeds } from '../../planner/guide/diets';
import type { Restaurant } from '../../planner/guide/places.types';
import type { Diet } from '../../planner/words/lexicon';
import { tell } from '../../planner/words/said';
import { entriesOf } from '../../trips/hours/dayEntries';
import { knownPlace } from '../../trips/hours/stopEntries';
import type { StoredDay } from '../../trips/trips';
import { withEntries } from '../hours/fitting';
import { isOrdinary, isUsual, withTableFor } from '../hours/mealTables';
import { without } from '../hours/squeeze';
import { cityOfDay, daysAt, type Outcome, type Work } from '../plan';
import { mealsFree } from './tablesTold';

/** The day with other tables, or free meals, where the kitchen lives from what they don't eat. */
function withOtherTables(task: Work, day: StoredDay, meal?: Meal): StoredDay {
  const { telling } = task;
  const city = cityOfDay(day);
  return entriesOf(day).reduce((now, entry) => {
    const found = entry.stop && knownPlace(entry.stop);
    if (!city || found?.type !== 'restaurant' || entry.stop!.booking) return now;
    if (meal && entry.meal !== meal) return now;
    if (feeds(found.place, telling.diets)) return now;
    const entries = entriesOf(now);
    const own = entries.filter(({ stop }) => stop?.stop_key === entry.stop!.stop_key);
    // A kitchen that cooks for them is better than one that only isn't against it.
    const isMeant = (place: Restaurant) => isUsual(place) && cooksFor(place, telling.diets);
    return (
      withTableFor({ ...task, isWide: true }, now, own[0]!, isMeant) ??
      withTableFor(task, now, own[0]!, isOrdinary) ??
      withEntries(now, without(entries, own), telling)
    );
  }, day);
}

export const eatingOnly = <Own extends Work>(task: Own, diets: Diet[]): Own => ({
  ...task,
  telling: { ...task.telling, diets: [...(task.telling.diets ?? []), ...diets] },
});

/** Other tables, for one meal or for all, wherever the kitchen isn't for people who eat like that. */
export function withTablesFor(task: Work, diets: Diet[], meal?: Meal): Outcome {
  const { plan, words } = task;
  const now = eatingOnly(task, diets);
  const told = dietNotes(diets).map((note) => tell(note, words));
  let changed = plan;
  for (const at of daysAt(task)) {
    const day = withOtherTables({ ...now, plan: changed }, changed.days[at]!, meal);
    changed = { ...changed, days: changed.days.with(at, day) };
  }
  const isSame = changed.days.every((day, at) => day === plan.days[at]);
  if (isSame) return { refused: told.join(' ') };
  // Where they have to look for a table themselves.
  const free = (day: StoredDay) => entriesOf(day).filter(({ is }) => is === 'meal').length;
  const open = daysAt(task).filter((at) => free(changed.days[at]!) > free(plan.days[at]!));
  return { plan: changed, told: [...mealsFree(words, open), ...told] };
}
