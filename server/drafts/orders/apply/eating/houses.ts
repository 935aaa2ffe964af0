import { isKnownFor, kitchenOf, serves } from '../../../../planner/guide/dishes';
import kitchens from '../../../../planner/guide/kitchens.json';
import { windowsOn } from '../../../../planner/guide/openHours';
import type { Restaurant } from '../../../../planner/guide/places.types';
import { entriesOf } from '../../../../trips/hours/dayEntries';
import { frameIn } from '../../../../trips/hours/stopEntries';
import { tableOf } from '../../../doing/tablesTold';
import {
  cityOfDay,
  daysAt,
  restaurantsFor,
  type Outcome,
  type Plan,
  type Work,
} from '../../../plan';
import { isKitchen, tablesOf, type Eat } from './eatenLike';
import { usual } from './putMeal';
import { dietOf } from './tablesLike';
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
