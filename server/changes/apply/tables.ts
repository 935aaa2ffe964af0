import { awayFrom, cityOfDay, isInPlan, newStop, type Plan } from '../plan';
import { isSnackBar } from '../../planner/days/chooseMeals';
import { feeds } from '../../planner/guide/diets';
import { windowFor, windowsOn } from '../../planner/guide/openHours';
import { restaurantsOf } from '../../planner/guide/places';
import type { Restaurant } from '../../planner/guide/places.types';
import { entriesOf, withoutTable, type DayEntry } from '../../trips/day/dayEntries';
import { frameIn } from '../../trips/day/stopEntries';
import type { StoredDay } from '../../trips/trips';
import type { Meal } from '../order';
import { arrange, lengthOf, openOn } from './arrange';
import { except, hasMeals, isSet, setTo, withEntries } from './entries';
import { withDay, type Work } from './work';

/** In kilometres. */
const FARTHEST: Record<Meal, number> = { lunch: 2.5, dinner: 4 };
/** A dear table is for who asks for it, and a foreign kitchen no reason to travel: they count as so much farther. */
const [DEAR, FOREIGN] = [20, 10];
/** So much later or earlier a kitchen may open that takes the place of another, but for an hour that was said. */
const ABOUT = [0, 15, 30, -15, -30, 45, 60];

/** Whether the house of an entry is closed at its hour. */
export const isClosed = (work: Pick<Work, 'telling'>, day: StoredDay, entry: DayEntry) =>
  !!entry.stop && !windowFor(openOn(day, entry, work), entry.from!, entry.to!);

/** The day with a table in place of what it has for a meal; null when none like that is near and open. */
export function seated(
  work: Work,
  at: number,
  old: DayEntry,
  isWanted: (place: Restaurant) => boolean = () => true,
): StoredDay | null {
  const { plan, telling, newRow } = work;
  const day = plan.days[at];
  const city = cityOfDay(day);
  const { meal, from } = old;
  if (!city || !meal || from === null) return null;
  const frame = frameIn(day.record.date, telling.month);
  const others = except(entriesOf(day), old);
  const rest = withEntries(day, others, telling);
  const costOf = ({ place, away }: { place: Restaurant; away: number }) =>
    away + (place.price > 3 ? DEAR : 0) + (city.restaurants.includes(place) ? 0 : FOREIGN);
  const places = restaurantsOf(city)
    .filter((place) => hasMeals(place) && !isInPlan(plan, place.id) && isWanted(place))
    .filter((place) => feeds(place, telling.diets) && !(meal === 'dinner' && isSnackBar(place)))
    .map((place) => ({ place, away: awayFrom(rest, place) }))
    .filter(({ away }) => away <= FARTHEST[meal] || !others.some(({ stop }) => stop))
    .sort((one, other) => costOf(one) - costOf(other));
  const length = lengthOf(old);
  for (const { place } of places)
    for (const by of isSet(old) ? [0] : ABOUT) {
      const hour = from + by;
      if (!windowFor(windowsOn(place, frame), hour, hour + length)) continue;
      const stop = newStop({ type: 'restaurant', place }, city, newRow());
      const seat: DayEntry = { is: 'stop', stop, meal, from: hour, to: hour + length };
      const now = arrange(work, day, [
        ...others,
        isSet(old) ? setTo(seat, hour, hour + length) : seat,
      ]);
      if (now) return now;
    }
  return null;
}

/** Entries that come to a day, with a free meal for each table that is closed then, and what to tell of that. */
export function withoutClosed(work: Work, at: number, entries: DayEntry[]) {
  const day = work.plan.days[at];
  const isShut = (one: DayEntry) => !!one.meal && one.from !== null && isClosed(work, day, one);
  return {
    entries: entries.map((one) => (isShut(one) ? withoutTable(one, one.meal!) : one)),
    meals: entries.filter(isShut).map(({ meal }) => meal!),
    told: entries
      .filter(isShut)
      .map(({ stop }) => work.words.say('table_closed', { place: stop!.name ?? '', day: at + 1 })),
  };
}

/** The plan with tables for some free meals of a day, where there are any. */
export const withSeats = (work: Work, at: number, meals: Meal[]): Plan =>
  meals.reduce((plan, meal) => {
    const free = entriesOf(plan.days[at]).find((one) => one.meal === meal);
    const day = free && seated({ ...work, plan }, at, free);
    return day ? withDay(plan, at, day) : plan;
  }, work.plan);
