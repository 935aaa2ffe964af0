import type { Restaurant } from '../../planner/guide/places.types';
import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import type { StoredDay } from '../../trips/trips';
import { withEntries } from '../hours/fitting';
import { mealOf } from '../hours/mealOf';
import { withTableFor, withTableThere } from '../hours/mealTables';
import { isAtSetHour, setTo } from '../hours/whatStays';
import type { Plan, Work } from '../plan';
import { withTableOfOtherDay, withTableOfOtherMeal } from './turnTables';

type Wanted = (place: Restaurant) => boolean;

/** What is wanted of a table, the best first, and what will do where there is nothing else. */
export interface TableWishes {
  wanted: Wanted[];
  otherwise?: Wanted[];
  /** The one that a meal has will do on another day. */
  mayTurn?: boolean;
  /** It is about a dish, so that the table of the other meal will do. */
  isOfDish?: boolean;
  /** Other days are to have such a table as well: they keep theirs. */
  isOfSeveral?: boolean;
  /** Somebody has said when that meal is: a little later only where nothing else is open. */
  isAtHour?: boolean;
}

/** The day with another table still at the hour that somebody has said for that meal. */
function atHourSaid({ telling }: Work, day: StoredDay, old: DayEntry): StoredDay {
  const isSaid = (one: DayEntry) => one.meal === mealOf(old) && one.from === old.from;
  const entries = entriesOf(day);
  return isAtSetHour(old) && entries.some(isSaid)
    ? withEntries(
        day,
        entries.map((one) => (isSaid(one) ? setTo(one, one.from!) : one)),
        telling,
      )
    : day;
}

/**
 * The plan with another table for a meal: one that leaves the day as it is if there is one, and else the table of
 * another day, which gets this one or a third.
 */
export function withWantedTable(
  task: Work,
  at: number,
  old: DayEntry,
  /** Keys of the tables that nobody wants there. */
  left: string[],
  {
    wanted,
    otherwise = [],
    mayTurn = true,
    isOfDish = false,
    isOfSeveral = false,
    isAtHour = false,
  }: TableWishes,
): Plan | null {
  const { plan } = task;
  const day = plan.days[at]!;
  const own = { ...task, plan: { ...plan, gone: [...(plan.gone ?? []), ...left] } };
  // A meal at a food hall is one as well.
  const seat = { ...old, meal: mealOf(old)! } as DayEntry;
  const first = (
    find: typeof withTableFor,
    all: Wanted[],
    isThen = false,
    work: Work = own,
  ): Plan | null => {
    for (const isWanted of all) {
      const fed = find(work, day, seat, isWanted, isThen);
      if (fed) return { ...plan, days: plan.days.with(at, atHourSaid(task, fed, old)) };
    }
    return null;
  };
  const isFree = ({ id }: Restaurant) => !own.plan.gone.includes(`d:${id}`);
  const turned = (isWanted: Wanted) =>
    withTableOfOtherDay(mayTurn ? task : own, at, seat, (one) => isFree(one) && isWanted(one));
  const atOtherMeal = (isWanted: Wanted) =>
    withTableOfOtherMeal(mayTurn ? task : own, at, seat, isWanted);
  const wide = { ...own, isWide: true };
  return (
    (isAtHour ? first(withTableFor, wanted, true) : null) ??
    // "Dinner at six every evening" still holds where they eat somewhere else.
    (isAtSetHour(old)
      ? (first(withTableThere, wanted, true) ?? first(withTableThere, wanted, true, wide))
      : null) ??
    first(withTableThere, wanted) ??
    // Nobody turns the day round for a table, as long as the guide has another one.
    first(withTableThere, wanted, false, wide) ??
    first(withTableFor, wanted) ??
    (task.isWide && isOfDish
      ? wanted.reduce<Plan | null>((found, one) => found ?? atOtherMeal(one), null)
      : null) ??
    first(withTableFor, otherwise) ??
    // Nobody wants another meal changed for that, as long as the guide has anything else.
    (task.isWide && !isOfSeveral
      ? wanted.reduce<Plan | null>((found, one) => found ?? turned(one), null)
      : null)
  );
}
