import { windowFor } from '../../planner/guide/openHours';
import { isSnackBar, isTable, tableTime } from '../../planner/days/chooseMeals';
import type { Meal } from '../../planner/days/dayTask.types';
import { windowsOf } from '../../trips/hours/fitDay';
import { entryFor, frameIn, plainTaste } from '../../trips/hours/stopEntries';
import {
  entriesOf,
  entryAt,
  isSame,
  isUnmoved,
  keepsLength,
  lasting,
  type DayEntry,
} from '../../trips/hours/dayEntries';
import { feeds } from '../../planner/guide/diets';
import type { CityRecord, Restaurant } from '../../planner/guide/places.types';
import type { StoredDay } from '../../trips/trips';
import { aboutMeal } from './aboutMeal';
import { arrange } from './arrange';
import { askedWindows } from './askedHours';
import { fit, withEntries } from './fitting';
import { inSameOrder } from './inSameOrder';
import { isAtSetHour } from './whatStays';
import { awayFrom, cityOfDay, isInPlan, newStop, restaurantsFor, type Work } from '../plan';

export const minutes: Record<Meal, number> = { lunch: 60, dinner: 90 };
/** How long another table is needed for a meal. */
const lengthOf = (old: DayEntry, meal: Meal): number =>
  keepsLength(old) ? old.to! - old.from! : minutes[meal];

/** In kilometres. */
export const nearby = 2.5;
export const farthest: Record<Meal, number> = { lunch: nearby, dinner: 4 };

export const tablesNear = (
  task: Work,
  day: StoredDay,
  city: CityRecord,
  most = nearby,
): Restaurant[] =>
  restaurantsFor(task, city)
    // A day that is being changed may have more than the plan.
    .filter(({ id }) => !isInPlan({ ...task.plan, days: [...task.plan.days, day] }, id))
    .filter((place) => feeds(place, task.telling.diets))
    .map((place) => ({ place, away: awayFrom(day, place) }))
    .filter(({ away }) => away <= most)
    .sort((a, b) => a.away - b.away)
    .map(({ place }) => place);

const DEAREST = 4;
/** Nobody is sent to the dearest table unasked. */
export const isUsual = ({ price }: Pick<Restaurant, 'price'>) => price < DEAREST;

/** "Portuguese with fado": who goes there stays for the music, and has asked for it. */
export const hasShow = ({ cuisine }: Restaurant) => /\bwith\b/i.test(cuisine);
/** What somebody gets who only wants a table. */
export const isOrdinary = (place: Restaurant) => isUsual(place) && !hasShow(place);

/** Many courses are for who asks for them, and a bite on the way is no dinner. */
export const isPlain = (place: Restaurant, meal: Meal) =>
  !/fine dining/i.test(place.cuisine) && (meal === 'lunch' || !isSnackBar(place));

/** So much later a kitchen may open that takes the place of another. */
const LATER = [0, 15, 30, 45, 60];

/** Whether what came before a meal still does, and what came after it. */
export const isAround = (seat: DayEntry, old: DayEntry, before: DayEntry[], after: DayEntry[]) =>
  before.every((one) => {
    const now = after.find((entry) => isSame(entry, one));
    return one.from === null || !now || one.from < old.from! === now.from! < seat.from!;
  });

/** An hour sooner where it isn't open for later. */
export const ABOUT = [...LATER, -15, -30, -45, -60];

const kitchensIn = ({ cuisine }: Restaurant): string[] =>
  cuisine.toLowerCase().match(/\p{L}{4,}/gu) ?? [];

/** Whether a kitchen is one that the town is known for. */
export const isLocal = (place: Restaurant, { restaurants }: CityRecord) =>
  restaurants.some(
    (own) => own === place || kitchensIn(own).some((one) => kitchensIn(place).includes(one)),
  );

/** Tables that may be wanted for a meal of a day, the nearest first and the dear ones last, and when people sit there. */
function tablesFor(
  task: Work,
  day: StoredDay,
  old: DayEntry,
  meal: Meal,
  isWanted: (place: Restaurant) => boolean,
) {
  const { telling, newRow } = task;
  const city = cityOfDay(day);
  if (!city) return null;
  const taste = { ...plainTaste, kids: telling.hasChildren ? 1 : 0 };
  const all = tablesNear(task, day, city, farthest[meal]).filter(isWanted);
  // Who only wants another table isn't sent to a Japanese one in Rome.
  const near = [true, false].flatMap((isOwn) => all.filter((one) => isLocal(one, city) === isOwn));
  const usual = near.filter((place) => isTable(place, taste));
  const dear = near.filter((place) => isTable(place, { ...taste, budget: 3 }));
  return {
    sits: tableTime(meal, city.country_code, taste),
    stops: [...new Set([...usual, ...dear])].map((place) => {
      const stop = newStop({ type: 'restaurant', place }, city, newRow());
      return keepsLength(old)
        ? lasting(entryFor(stop, old.from!)!, lengthOf(old, meal)).stop!
        : stop;
    }),
  };
}

/** The hours from which a table is open for a whole meal. */
function hoursOf(
  table: DayEntry,
  day: StoredDay,
  length: number,
  about: number[],
  { telling }: Work,
) {
  const open = windowsOf(table, frameIn(day.record.date, telling.month));
  // Who looks for a table near the opera is there in time.
  const windows = askedWindows(day)(table, open);
  return about
    .map((minutes) => table.from! + minutes)
    .filter((hour) => windowFor(windows, hour, hour + length));
}

/** The same as `withTableFor`, with all else of the day about where it was. */
export function withTableThere(
  task: Work,
  day: StoredDay,
  old: DayEntry,
  isWanted: (place: Restaurant) => boolean = () => true,
  /** Somebody has said when that meal is. */
  isAtHour = false,
): StoredDay | null {
  const { meal, from } = old;
  const found = meal && from !== null && tablesFor(task, day, old, meal, isWanted);
  if (!found) return null;
  // Who has asked for dinner at six has it as soon after that as a kitchen opens.
  const [first, last] = isAtHour || isAtSetHour(old) ? [0, Infinity] : found.sits;
  const rest = entriesOf(day).filter((one) => !isSame(one, old));
  const length = lengthOf(old, meal);
  for (const stop of found.stops) {
    const table = entryFor(stop, from)!;
    const hours = hoursOf(table, day, length, isAtHour ? [0] : ABOUT, task).filter(
      (hour) => hour >= first && hour + length <= last,
    );
    // Who eats a little later has all the time for what comes before, if nothing else waits for that.
    for (const mayBeShorter of [false, true])
      for (const hour of hours) {
        const seat = entryAt(table, hour, hour + length);
        const entries = aboutMeal(day, rest, seat, old, task, mayBeShorter);
        const isStill = rest.every((one) => entries?.some((now) => isUnmoved(one, now)));
        if (entries && (mayBeShorter || isStill)) return withEntries(day, entries, task.telling);
      }
  }
  return null;
}

/**
 * The day with a table for a meal in place of what it has for that; null when none is open then. Nobody goes
 * to the castle after lunch because the kitchen is round another corner, if there is one that they can reach.
 */
export function withTableFor(
  task: Work,
  day: StoredDay,
  old: DayEntry,
  isWanted: (place: Restaurant) => boolean = () => true,
  isAtHour = false,
): StoredDay | null {
  const { telling } = task;
  const { meal, from } = old;
  const there = withTableThere(task, day, old, isWanted, isAtHour);
  const found = !there && meal && from !== null && tablesFor(task, day, old, meal, isWanted);
  if (!found) return there;
  const [first, last] = isAtHour ? [0, Infinity] : found.sits;
  const rest = entriesOf(day).filter((one) => !isSame(one, old));
  const length = lengthOf(old, meal);
  let other: DayEntry[] | null = null;
  for (const stop of found.stops) {
    const table = entryFor(stop, from)!;
    const seated = hoursOf(table, day, length, LATER, task).map(
      (hour) => () => inSameOrder(day, rest, entryAt(table, hour, hour + length), task),
    );
    for (const seat of [...seated, () => fit(day, rest, telling, table)?.entries]) {
      const entries = seat();
      const own = entries?.find((entry) => entry.stop === stop);
      if (!own || own.from! < first || own.to! > last) continue;
      if (isAround(own, old, rest, entries!)) return withEntries(day, entries!, telling);
      other ??= entries!;
    }
  }
  if (other) return withEntries(day, other, telling);
  // Some kitchens are closed before the sight of the morning is over: it can wait.
  for (const stop of found.stops) {
    const entry = entryAt(entryFor(stop, from)!, from, from + length);
    const entries = arrange(day, rest, [{ entry, begins: found.sits }], task);
    if (entries) return withEntries(day, entries, telling);
  }
  return null;
}
