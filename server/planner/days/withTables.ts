/*
 * Seats the tables that the traveller asks for in days that are already planned. For each wish,
 * its places are tried on the days of the trip, as one more stop or in place of a meal, and the
 * trial that adds the least cost replaces its day. Wishes are met in order, so a later one finds
 * the days as the earlier ones left them. What finds no seat is returned with a reason.
 */
import { windowsOn } from '../guide/openHours';
import type { Restaurant } from '../guide/places.types';
import { isForTreats } from '../guide/treats';
import { isSnackBar, mealItem, within } from './chooseMeals';
import type { DayPlace, Meal } from './dayTask.types';
import { stopsIn } from './fillDay';
import { dayBounds, type LeftOut, type StayDay, type StayTask } from './planDays';
import { schedule } from './schedule';
import type { DayItem } from './schedule.types';
import { spread } from './spreadDay';

/** When people like something sweet, and how long they sit there, in minutes. */
const [AFTERNOON, PAUSE] = [930, 45];
/**
 * In minutes after midnight, so from 10:00 to 22:00.
 */
const treatTimes = [600, 1320] as const;
/** A day that has as many stops is full. */
const FULL = 6;
/**
 * Added to what a table costs the schedule. A dinner that costs 10 more wins over a lunch that
 * costs nothing more, because that lunch counts as 15.
 */
const [TOO_FULL, RATHER_DINNER] = [40, 15];

type Item = StayDay['items'][number];

const placeIn = ({ what }: Item) => (what.type === 'restaurant' ? what.place : null);
const mealIn = ({ what }: Item) =>
  what.type === 'break' || what.type === 'restaurant' ? what.meal : null;

const treatItem = (place: Restaurant, { day }: StayDay): DayItem<DayPlace> => ({
  what: { type: 'restaurant', place, meal: null },
  at: place,
  minutes: PAUSE,
  windows: within(windowsOn(place, day), [...treatTimes]),
  usual: AFTERNOON,
});

interface Seated {
  stay: StayDay;
  at: number;
  cost: number;
}

/** The day with that table, on the way between its sights or in place of another one. */
function seatedOn(stay: StayDay, at: number, place: Restaurant, task: StayTask): Seated[] {
  // Other kinds of days, and those with work, offer no seat and so stay as they are.
  if ((stay.kind !== 'city' && stay.kind !== 'light') || stay.works) return [];
  const { items, day, city } = stay;
  const bounds = dayBounds(task, at, stay.hotel);
  // The day's own cost is taken off each trial, so that long and short days compare by what the
  // table adds. It can be below zero where the new table fits better than the old meal.
  const before = schedule(items, bounds)?.cost ?? 0;
  const seat = (others: Item[], item: DayItem<DayPlace>, more: number): Seated[] => {
    // Without windows the place can't be visited that day, so no schedule is tried.
    const found = item.windows.length ? schedule([...others, item], bounds) : null;
    const cost = found && found.cost - before + more;
    // Compared with null, since a cost of 0 is a good seat and not a failure.
    return cost === null ? [] : [{ stay: { ...stay, items: spread(found!.items) }, at, cost }];
  };
  if (isForTreats(place))
    return seat(items, treatItem(place, stay), stopsIn(items) < FULL ? 0 : TOO_FULL);
  const isWanted = (item: Item) => !!task.tables?.some(([one]) => one === placeIn(item));
  // Items without a meal fall out here. A day with no meal left to replace gives no seat to a
  // restaurant.
  const meals = items.flatMap((item) => (isWanted(item) ? [] : (mealIn(item) ?? [])));
  return meals
    .filter((meal) => meal === 'lunch' || !isSnackBar(place))
    .flatMap((meal: Meal) => {
      // Whatever held that meal goes, a break as well as a restaurant, so the day doesn't get two
      // lunches.
      const others = items.filter((item) => mealIn(item) !== meal);
      const table = mealItem(meal, place, day, city.country_code, task.taste);
      return seat(others, table, meal === 'dinner' ? 0 : RATHER_DINNER);
    });
}

/** The days with the tables that the traveller asks for, each on the day that passes by. */
export function withTables(
  given: StayDay[],
  task: StayTask,
): { planned: StayDay[]; without: LeftOut[] } {
  const without: LeftOut[] = [];
  let planned = given;
  for (const places of task.tables ?? []) {
    const isThere = ({ id }: Restaurant) =>
      task.used.has(id) ||
      planned.some(({ items }) => items.some((item) => placeIn(item)?.id === id));
    if (places.some(isThere)) continue;
    // The sort keeps the order of equals, so at the same cost the earlier day wins, then the place
    // named first.
    const [best] = planned
      .flatMap((stay, at) => places.flatMap((place) => seatedOn(stay, at, place, task)))
      .sort((one, other) => one.cost - other.cost);
    if (best) planned = planned.with(best.at, best.stay);
    else {
      // One open day for one of the places is enough to blame the time; "closed" means that none
      // of them opens on any day of the trip.
      const isOpen = task.days.some((day) => places.some((one) => windowsOn(one, day).length));
      without.push({ place: places[0].name, why: isOpen ? 'no_time' : 'closed' });
    }
  }
  // Whoever has planned their days has left it out themselves.
  return { planned, without: planned.some(({ kind }) => kind === 'own') ? [] : without };
}
