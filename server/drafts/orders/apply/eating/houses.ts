import { feeds } from '../../../../planner/guide/diets';
import { isKnownFor, kitchenOf, serves } from '../../../../planner/guide/dishes';
import kitchens from '../../../../planner/guide/kitchens.json';
import { windowsOn } from '../../../../planner/guide/openHours';
import type { Restaurant } from '../../../../planner/guide/places.types';
import { entriesOf } from '../../../../trips/hours/dayEntries';
import { frameIn } from '../../../../trips/hours/stopEntries';
import { isTreat } from '../../../../planner/guide/treats';
import { treatAt } from '../../../doing/coffee';
import { sitAt } from '../../../doing/sitAt';
import { tableOf } from '../../../doing/tablesTold';
import { isWished } from '../../../hours/askedHours';
import { mealOf } from '../../../hours/mealOf';
import { isUsual } from '../../../hours/mealTables';
import {
  keysOn,
  awayFrom,
  cityOfDay,
  daysAt,
  isInPlan,
  restaurantsFor,
  type Outcome,
  type Plan,
  type Work,
} from '../../../plan';
import type { Meal } from '../../order';
import { isKitchen, tablesOf, type Eat } from './eatenLike';
import { usual } from './putMeal';
import { dietOf, isLike, isMood } from './tablesLike';
import { isFree } from './withoutTable';
import { onDays, refusedFor } from '../working';

/** So much later nobody minds. */
const LATER = 60;

/** Why there is no such table: they have one, or those that there are aren't open then. */
export function whyNoTable(work: Work, order: Eat, [at, ...more]: number[]): Outcome {
  const { plan, telling } = work;
  const { like, meal = 'dinner' } = order;
  if (dietOf(like) && tablesOf(order, plan).length) return refusedFor(work, 'nothing_changed');
  if (at === undefined || more.length || !isKitchen(like)) return refusedFor(work, 'no_such_table');
  const day = plan.days[at]!;
  const city = cityOfDay(day);
  const from = entriesOf(day).find((one) => one.meal === meal)?.from ?? usual[meal];
  const frame = frameIn(day.record.date, telling.month);
  const isOpen = (place: Restaurant) =>
    windowsOn(place, frame).some(([open, close]) => open <= from + LATER && from < close);
  const closed = (city ? restaurantsFor(work, city) : []).filter(
    (one) => serves(one, like) && !isOpen(one),
  );
  const places = work.words.list(closed.map(({ name }) => name));
  return closed.length
    ? refusedFor(work, 'such_tables_closed', { places })
    : refusedFor(work, 'no_such_table');
}

/** "Burgers on Thursday", where the guide has no such house: they find one themselves, as they do in any town. */
export function isNowhere(like: string, work: Work, at: number): boolean {
  const city = cityOfDay(work.plan.days[at]!);
  const all = city && like in kitchens ? restaurantsFor({ isWide: true }, city) : [];
  return all.length > 0 && !all.some((one) => serves(one, like));
}

/** "Paella one evening": first where most houses have it, and where no table is planned yet. */
export function daysFor({ like, meal = 'dinner' }: Eat, work: Work): number[] {
  const all = daysAt(onDays(work, null));
  const lessFor = (at: number) => {
    const day = work.plan.days[at]!;
    const city = cityOfDay(day);
    const houses = (city ? restaurantsFor(work, city) : []).filter((one) => serves(one, like));
    return (isFree(day, meal) ? 0 : 1) - 2 * houses.length;
  };
  return isKitchen(like) ? all.sort((one, other) => lessFor(one) - lessFor(other)) : all;
}

/** Who asks for onion soup hears that they get it there. */
export function housesTold(order: Eat, { words, plan }: Work, after: Plan): string[] {
  const had = tablesOf(order, plan).map(({ entry }) => entry.stop?.stop_key);
  const fresh = tablesOf(order, after).filter(({ entry }) => !had.includes(entry.stop?.stop_key));
  const known = kitchenOf(order.like)
    ? fresh.filter(({ entry }) => isKnownFor(tableOf(entry)!, order.like))
    : [];
  return known.map(({ entry }) => words.say('house_known', { place: entry.stop?.name ?? '' }));
}

/** So many are tried, and so far people go for a dish, in kilometres. */
const [MOST, FARTHEST] = [4, 8];

/** A table of another day that nobody has asked for can change places with this one. */
const isLoose = ({ days }: Plan, { id }: Restaurant): boolean =>
  days.every((day) =>
    entriesOf(day).every(
      (one) => one.stop?.stop_key !== `d:${id}` || !(one.stop.booking || isWished(day, one)),
    ),
  );

/** A house to which they go as if they had named it, though it isn't near, if no sight is lost for that. */
export function atHouse(
  work: Work,
  at: number,
  meal: Meal,
  isWanted: (place: Restaurant) => boolean,
  hour?: number,
): Plan | null {
  const { plan, telling } = work;
  const day = plan.days[at]!;
  const city = cityOfDay(day);
  const old = entriesOf(day).find((one) => mealOf(one) === meal);
  if (!old || !city) return null;
  const isFree = ({ id }: Restaurant) =>
    ![...keysOn(day), ...(plan.gone ?? [])].includes(`d:${id}`);
  const costOf = (one: Restaurant) => awayFrom(day, one) + (isInPlan(plan, one.id) ? 100 : 0);
  const houses = restaurantsFor({ isWide: true }, city)
    .filter((one) => isWanted(one) && isUsual(one) && isFree(one) && isLoose(plan, one))
    .filter((one) => feeds(one, telling.diets))
    .sort((one, other) => costOf(one) - costOf(other));
  for (const place of houses.slice(0, MOST)) {
    const put = sitAt(work, { type: 'restaurant', place }, at, meal, hour);
    const left = 'plan' in put ? keysOn(put.plan.days[at]!) : [];
    const isStill = keysOn(day).every((key) => key === old.stop?.stop_key || left.includes(key));
    if ('plan' in put && isStill) return put.plan;
  }
  return null;
}

/** "Ramen for lunch", and no such house is near enough. */
export function atItsHouse(order: Eat, work: Work, at: number): Plan | null {
  const { like, meal, near, instead } = order;
  const day = work.plan.days[at]!;
  const old = entriesOf(day).find((one) => mealOf(one) === meal);
  if (!isKitchen(like) || isMood(like) || near || instead || !meal || !old) return null;
  const isWanted = isLike(like, old, work.telling.diets);
  // A bar by the river is no lunch, unless a bar is what they want.
  const isMeal = (one: Restaurant) => !treatAt(one) || isTreat(like) || like === 'pub';
  const isFit = (one: Restaurant) => isWanted(one) && isMeal(one) && awayFrom(day, one) <= FARTHEST;
  return atHouse(work, at, meal, isFit, order.at);
}
