import { entriesOf, entryAt, isSame, type DayEntry } from '../../../../trips/hours/dayEntries';
import { atMeal } from '../../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../../trips/trips';
import { tableOf } from '../../../doing/tablesTold';
import { withEntries } from '../../../hours/fitting';
import type { Plan, Work } from '../../../plan';

/** A day on which a table has become a break, as another one has its meal: nobody has two dinners in a row. */
function mealsOnce(day: StoredDay, { plan, telling }: Work): StoredDay {
  const before = plan.days.flatMap(entriesOf);
  const mealBefore = (entry: DayEntry) => before.find((one) => isSame(one, entry))?.meal;
  const entries = entriesOf(day);
  const second = entries.find((one) => tableOf(one) && !one.meal && mealBefore(one));
  const meal = second && mealBefore(second);
  const first = entries.find((one) => one.meal === meal);
  if (!second || !meal || !first) return day;
  // Lunch no longer fits in, and has come to stand in the evening.
  const isMoved = !!first.stop && mealBefore(first) !== meal;
  const from = isMoved ? first.from! : second.from!;
  const seat = atMeal(entryAt(second, from, from + second.to! - second.from!), meal);
  const left = entries.flatMap((one) => {
    if (one === second) return [];
    return one === first && isMoved ? [seat] : [one];
  });
  return withEntries(day, left, telling);
}

export const withMealsOnce = (after: Plan, work: Work): Plan => ({
  ...after,
  days: after.days.map((day, at) => (day === work.plan.days[at] ? day : mealsOnce(day, work))),
});
