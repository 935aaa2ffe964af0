import { feeds } from '../../../../planner/guide/diets';
import { entriesOf, withoutTable, type DayEntry } from '../../../../trips/hours/dayEntries';
import type { StoredDay } from '../../../../trips/trips';
import { tableOf } from '../../../doing/tablesTold';
import { withEntries } from '../../../hours/fitting';
import { mealOf } from '../../../hours/mealOf';
import { withNewMeal } from '../../../hours/newMeal';
import type { Work } from '../../../plan';
import type { Meal } from '../../order';
import { isOpen } from './eatenLike';
import { usual } from './putMeal';
import { isLike } from './tablesLike';

export const isFree = (day: StoredDay, meal: Meal) =>
  entriesOf(day).some((one) => one.is === 'meal' && one.meal === meal);

/** No other table suits them: they eat wherever they like, unless this one does. */
export function withFreeMeal(
  work: Work,
  day: StoredDay,
  isMeant: (entry: DayEntry) => boolean,
  isUnwanted: boolean,
): StoredDay | null {
  const entries = entriesOf(day);
  const own = entries.filter(isMeant);
  const old = own.findLast((one) => tableOf(one) && !one.stop?.booking);
  if (!old) return own.some((one) => !one.stop) && work.plan.gone?.length ? day : null;
  if (!isUnwanted && feeds(tableOf(old)!, work.telling.diets)) return null;
  const left = entries.map((one) => (one === old ? withoutTable(one, mealOf(old)!) : one));
  return withEntries(day, left, work.telling);
}

/** Where they sing, nobody eats before eight. */
const LATER = [0, 30, 60];

/** A meal that the day hasn't had, or that they have just taken out; one of a certain kind needs its table. */
export function withMeal(work: Work, day: StoredDay, meal: Meal, like: string): StoredDay | null {
  const seat: DayEntry = { is: 'meal', meal, from: usual[meal], to: usual[meal] };
  const isWanted = isLike(like, seat);
  const added = LATER.map((by) => withNewMeal(work, day, meal, usual[meal] + by, isWanted));
  return added.find((one) => one && (isOpen(like) || !isFree(one, meal))) ?? null;
}
