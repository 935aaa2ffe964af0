import { dietNotes } from '../../../planner/days/dietNotes';
import { cooksFor, feeds, suitsDiets } from '../../../planner/guide/diets';
import { windowsOn } from '../../../planner/guide/openHours';
import type { Restaurant } from '../../../planner/guide/places.types';
import { tell } from '../../../planner/words/said';
import { isSame, entriesOf, withoutTable, type DayEntry } from '../../../trips/hours/dayEntries';
import { frameIn } from '../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../trips/trips';
import { withCheaperTables } from '../../doing/cheaperTables';
import { eatingOnly, withTablesFor } from '../../doing/tablesFor';
import { withWantedTable } from '../../doing/otherTable';
import { dearTables, mealsFree, tableOf } from '../../doing/tablesTold';
import { isNearFor } from '../../doing/turnTables';
import { mealOf } from '../../hours/mealOf';
import { withEntries } from '../../hours/fitting';
import { withNewMeal } from '../../hours/newMeal';
import {
  cityOfDay,
  daysAt,
  isAtSea,
  restaurantsFor,
  type Outcome,
  type Plan,
  type Work,
} from '../../plan';
import type { Meal, Order } from '../order';
import { foundOn, type Found } from './found';
import { mealThere, putMeal, usual } from './putMeal';
import { dietOf, isLike, serves, tablesLike } from './tablesLike';
import { daysOr, inTurn, onDays, refusedFor } from './working';

type Eat = Extract<Order, { do: 'eat' }>;

/** No kitchen is named: they can also eat wherever they like. */
const isOpen = (like: string) => like === 'other' || !!dietOf(like);
const isFree = (day: StoredDay, meal: Meal) =>
  entriesOf(day).some((one) => one.is === 'meal' && one.meal === meal);

/** Where they eat like that already. */
const tablesOf = ({ like, meal, days }: Eat, { days: all }: Plan): Found[] =>
  (days ?? []).flatMap((at) =>
    entriesOf(all[at]!).flatMap((entry) => {
      const table = (!meal || entry.meal === meal) && tableOf(entry);
      return table && isLike(like, entry)(table) ? [{ entry, at }] : [];
    }),
  );

/** Where they eat like that already, for replies. */
export const servedAt = (order: Eat, { words, plan }: Pick<Work, 'words' | 'plan'>): string[] =>
  tablesOf(order, plan).map((one) => mealThere({ words }, one));

/** Of a diet nobody knows more than that the kitchen isn't against it. */
export function whyServed(order: Eat, work: Pick<Work, 'words' | 'plan'>): string | null {
  const diet = dietOf(order.like);
  const notes = diet ? dietNotes([diet]) : [];
  const told = notes.map((note) => tell(note, work.words));
  return [...servedAt(order, work), ...told].join(' ') || null;
}

/** No other table suits them: they eat wherever they like, unless this one does. */
function withFreeMeal(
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

/** A meal that the day hasn't had, or that they have just taken out; one of a certain kind needs its table. */
function withMeal(work: Work, day: StoredDay, meal: Meal, like: string): StoredDay | null {
  const seat: DayEntry = { is: 'meal', meal, from: usual[meal], to: usual[meal] };
  const added = withNewMeal(work, day, meal, usual[meal], isLike(like, seat));
  return added && (isOpen(like) || !isFree(added, meal)) ? added : null;
}

/** Whatever table is looked for: it is for people who eat like that. */
export const eatingAs = (orders: Order[], work: Work): Work =>
  eatingOnly(
    work,
    orders.flatMap((one) => (one.do === 'eat' && dietOf(one.like)) || []),
  );

/** "No cutlet at lunch, another place" changes the meals that there are, and adds no dinner. */
export const withoutUnplanned = (orders: Order[], plan: Plan): Order[] => {
  const isPlanned = (order: Order) =>
    order.do !== 'eat' || !order.meal || !!foundOn(plan, { meal: order.meal }, order.days).length;
  const others = orders.filter((order) => order.do === 'eat' && order.like === 'other');
  return others.some(isPlanned)
    ? orders.filter((order) => !others.includes(order) || isPlanned(order))
    : orders;
};

/** "We eat no pork, so another place than the tonkatsu": what they don't eat is no wish for it. */
export const withoutForbidden = (orders: Order[]): Order[] =>
  orders.filter(
    (order) =>
      order.do !== 'eat' ||
      !!dietOf(order.like) ||
      !orders.some((one) => {
        const diet = one.do === 'eat' && dietOf(one.like);
        return !!diet && !suitsDiets(order.like, [diet]);
      }),
  );

/** Why there is no such table: they have one, or those that there are aren't open then. */
function whyNoTable(work: Work, order: Eat, [at, ...more]: number[]): Outcome {
  const { plan, telling } = work;
  const { like, meal = 'dinner' } = order;
  if (dietOf(like) && tablesOf(order, plan).length) return refusedFor(work, 'nothing_changed');
  const isKitchen = !dietOf(like) && !['other', 'good', 'cheap'].includes(like);
  if (at === undefined || more.length || !isKitchen) return refusedFor(work, 'no_such_table');
  const day = plan.days[at]!;
  const city = cityOfDay(day);
  const from = entriesOf(day).find((one) => one.meal === meal)?.from ?? usual[meal];
  const frame = frameIn(day.record.date, telling.month);
  const isOpen = (place: Restaurant) =>
    windowsOn(place, frame).some(([open, close]) => open <= from && from < close);
  const closed = (city ? restaurantsFor(work, city) : []).filter(
    (one) => serves(one, like) && !isOpen(one),
  );
  const places = work.words.list(closed.map(({ name }) => name));
  return closed.length
    ? refusedFor(work, 'such_tables_closed', { places })
    : refusedFor(work, 'no_such_table');
}

/** Another table, for one meal or for all. */
export function eat(order: Eat, work: Work): Outcome {
  const { like, meal, at, instead, days } = order;
  if (like === 'cheap' && !instead) return withCheaperTables(onDays(work, days), meal ?? null);
  const diet = dietOf(like);
  if (diet && !instead && !(meal && days)) return withTablesFor(onDays(work, days), [diet], meal);
  const named = instead?.flatMap((one) => foundOn(work.plan, one, days));
  if (named && !named.length) return refusedFor(work, 'which_stop');
  const on = named ? [...new Set(named.map((one) => one.at))] : daysOr(work, days);
  const isAny = ['other', 'good', 'cheap'].includes(like);
  if (!on && isAny) return refusedFor(work, 'which_day');
  const isMeant = (entry: DayEntry) =>
    named
      ? named.some((one) => isSame(one.entry, entry))
      : meal
        ? mealOf(entry) === meal
        : !!entry.meal;
  const isSo = (entry: DayEntry) => {
    const table = tableOf(entry);
    if (isAny || !table) return false;
    // What a kitchen cooks for them is better than what it only isn't against.
    return diet ? cooksFor(table, [diet]) : isLike(like, entry)(table);
  };
  const isServed = (at: number) =>
    entriesOf(work.plan.days[at]!).some((one) => isMeant(one) && isSo(one));
  const timed = meal && at !== undefined ? [(now: Work) => putMeal(now, meal, on, { at })] : [];
  if (on?.every(isServed)) return timed[0]?.(work) ?? refusedFor(work, 'nothing_changed');
  // What has to go on one day is nothing for the next.
  const left = (on ?? []).flatMap((at) =>
    entriesOf(work.plan.days[at]!).flatMap((one) => (isMeant(one) && one.stop?.stop_key) || []),
  );
  const isPlanned = on?.some((at) => entriesOf(work.plan.days[at]!).some(isMeant));
  const mealless: number[] = [];
  const open: number[] = [];
  const kept: string[] = [];
  const changedOn = (now: Work, at: number): Plan | null => {
    const day = now.plan.days[at]!;
    // Who names no meal has dinner in mind.
    for (const old of entriesOf(day).filter(isMeant).reverse()) {
      if (old.stop?.booking || isSo(old)) continue;
      const { wanted, otherwise } = tablesLike(like, old, now.telling.diets);
      // Nobody crosses the town to pay more, or has a feast for a sausage, who only wants another one.
      const isWorth = (place: Restaurant) =>
        isNearFor(place, old, day) && place.price <= 1 + (tableOf(old)?.price ?? 0);
      const worth = otherwise?.map(
        (isGood) => (place: Restaurant) => isGood(place) && (like !== 'other' || isWorth(place)),
      );
      // Who wants another table than this one doesn't want it on the next day either.
      const wishes = { wanted, otherwise: worth, mayTurn: !named && like !== 'other' };
      const fed = withWantedTable(now, at, old, left, wishes);
      if (fed) return fed;
    }
    const isNew = !!meal && !entriesOf(day).some(isMeant);
    // "Another place for dinner every night" adds none on the way home.
    if (!on || (isNew && like === 'other' && isPlanned)) return null;
    const free = isNew
      ? withMeal(now, day, meal, like)
      : isOpen(like)
        ? withFreeMeal(now, day, isMeant, like === 'other')
        : null;
    if (free && (!isNew || isFree(free, meal))) mealless.push(at);
    const own = free || like !== 'other' ? [] : entriesOf(day).filter(isMeant);
    const tables = own.flatMap(({ stop }) => stop?.name ?? []);
    if (own.length && !tables.length) open.push(at);
    kept.push(...tables);
    return free && { ...now.plan, days: now.plan.days.with(at, free) };
  };
  const seated = (now: Work): Outcome => {
    let { plan } = now;
    for (const at of daysAt(onDays(now, on))) {
      if (isAtSea(plan.days[at]!)) continue;
      plan = changedOn({ ...now, plan }, at) ?? plan;
      if (!on && plan !== now.plan) break;
    }
    const { words } = work;
    const stays = kept.length ? [words.say('no_other_table', { places: words.list(kept) })] : [];
    if (plan !== now.plan) {
      const dear = (on ?? []).flatMap((day) =>
        dearTables(now, now.plan.days[day]!, plan.days[day]!),
      );
      return { plan, told: [...mealsFree(words, mealless), ...dear, ...stays] };
    }
    const [refused] = [...stays, ...mealsFree(words, open)];
    return refused ? { refused } : whyNoTable(now, order, on ?? []);
  };
  return inTurn(work, [...timed, seated]);
}
