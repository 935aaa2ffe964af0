import { kilometres, type Position } from '../../../../planner/guide/distance';
import type { Restaurant } from '../../../../planner/guide/places.types';
import { entriesOf, isSame, withoutTable, type DayEntry } from '../../../../trips/hours/dayEntries';
import { spotOf } from '../../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../../trips/trips';
import { isTable } from '../../../doing/tables';
import { isWished } from '../../../hours/askedHours';
import { withEntries } from '../../../hours/fitting';
import { isUsual, nearby, withTableFor } from '../../../hours/mealTables';
import type { Plan, Work } from '../../../plan';

/** In kilometres: so far nobody goes only to eat there. */
const FAR = 5;

/** Where all else of a day is. */
const spotsBeside = (table: DayEntry, day: StoredDay): Position[] =>
  entriesOf(day).flatMap((one) => (one.stop && !isSame(one, table) && spotOf(one.stop)) || []);

/** Whether a table is that far from all else of its day, if there is anything. */
const isAway = (table: DayEntry, day: StoredDay, most: number): boolean => {
  const spot = spotOf(table.stop!);
  const others = spotsBeside(table, day);
  return !!spot && !!others.length && others.every((other) => kilometres(other, spot) > most);
};

/** "No Burano, we'd rather rest": nobody takes the boat there only for lunch, which is near what stays, or wherever they like. */
export const withoutTablesLeft = (after: Plan, work: Work): Plan =>
  after.days.reduce((plan, day, at) => {
    const before = work.plan.days[at]!;
    const left = entriesOf(day).find(
      (one) =>
        one.meal === 'lunch' &&
        isTable(one) &&
        !isWished(day, one) &&
        entriesOf(before).some((old) => isSame(old, one)) &&
        !isAway(one, before, nearby) &&
        isAway(one, day, FAR),
    );
    if (!left) return plan;
    const isNear = (place: Restaurant) =>
      isUsual(place) && spotsBeside(left, day).some((spot) => kilometres(spot, place) <= nearby);
    const free = entriesOf(day).map((one) =>
      isSame(one, left) ? withoutTable(one, 'lunch') : one,
    );
    const fed =
      withTableFor({ ...work, plan }, day, left, isNear) ?? withEntries(day, free, work.telling);
    return { ...plan, days: plan.days.with(at, fed) };
  }, after);
