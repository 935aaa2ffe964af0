import { dietNotes } from '../../../planner/days/dietNotes';
import { feeds, suitsDiets } from '../../../planner/guide/diets';
import type { Restaurant } from '../../../planner/guide/places.types';
import type { Diet } from '../../../planner/words/lexicon';
import { tell } from '../../../planner/words/said';
import { isSame, entriesOf, type DayEntry } from '../../../trips/hours/dayEntries';
import { knownPlace } from '../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../trips/trips';
import { withCheaperTables } from '../../doing/cheaperTables';
import { onEachDay } from '../../doing/eachDay';
import { eatingOnly, withTablesFor } from '../../doing/tablesFor';
import { mealOf } from '../../hours/arrange';
import { withEntries } from '../../hours/fitting';
import { isUsual, withTableFor } from '../../hours/mealTables';
import { withNewMeal } from '../../hours/newMeal';
import type { Outcome, Plan, Work } from '../../plan';
import type { Meal, Order } from '../order';
import dishes from './dishes.json';
import { foundOn } from './found';
import { putMeal, usual } from './putMeal';
import { daysOr, inTurn, onDays, refusedFor } from './working';

type Eat = Extract<Order, { do: 'eat' }>;

const diets: string[] = ['vegetarian', 'vegan', 'halal'] satisfies Diet[];

const tableOf = ({ stop }: DayEntry): Restaurant | null => {
  const found = stop && knownPlace(stop);
  return found?.type === 'restaurant' ? found.place : null;
};

/** Whether a table is as it is wanted, in place of the one that a meal has. */
function isLike(like: string, old: DayEntry): (place: Restaurant) => boolean {
  if (diets.includes(like)) return (place) => isUsual(place) && feeds(place, [like as Diet]);
  if (like === 'good') return ({ price }) => price >= (tableOf(old)?.price ?? 0);
  if (like === 'cheap') return ({ price }) => price < (tableOf(old)?.price ?? Infinity);
  if (like === 'other') return () => true;
  const cuisine = dishes[like as keyof typeof dishes] as string | undefined;
  if (cuisine) return (place) => new RegExp(`\\b(?:${cuisine})\\b`, 'i').test(place.cuisine);
  // No kitchen is called after a goulash: the guide says where it is good.
  const dish = like.replace(/[-_]/g, ' ');
  return ({ cuisine: kitchen, summary }) => `${kitchen}. ${summary}`.toLowerCase().includes(dish);
}

/** The tables to try, one after the other: who doesn't like one cutlet house won't like the next. */
function tablesLike(like: string, old: DayEntry, eaten: Diet[] = []) {
  const isWanted = isLike(like, old);
  const isOther = (place: Restaurant) => isUsual(place) && place.cuisine !== tableOf(old)?.cuisine;
  if (like !== 'other') return [isWanted];
  return eaten.length ? [isOther, isUsual] : [isOther, isUsual, isWanted];
}

/** No kitchen is named: they can also eat wherever they like. */
const isOpen = (like: string) => like === 'other' || diets.includes(like);
const isFree = (day: StoredDay, meal: Meal) =>
  entriesOf(day).some((one) => one.is === 'meal' && one.meal === meal);

/** The kitchen isn't against it, and more nobody knows. */
export const whyServed = ({ like }: Eat, { words }: Pick<Work, 'words'>): string | null =>
  diets.includes(like)
    ? dietNotes([like as Diet])
        .map((note) => tell(note, words))
        .join(' ')
    : null;

/** No table suits them: they eat all the same, wherever they like, or where they would have, if they can. */
function withoutTable(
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
  const left = entries.map((one): DayEntry =>
    one === old ? { is: 'meal', meal: mealOf(old)!, from: old.from, to: old.to } : one,
  );
  return withEntries(day, left, work.telling);
}

/** The table that a meal has now, where that costs much more than the one before. */
function dearTable(day: StoredDay, old: DayEntry): string[] {
  const isDear = (entry: DayEntry) => !!tableOf(entry) && !isUsual(tableOf(entry)!);
  const own = entriesOf(day).find((one) => one.meal === old.meal && isDear(one));
  return own?.stop?.name && !isDear(old) ? [own.stop.name] : [];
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
    orders.flatMap((one) =>
      one.do === 'eat' && diets.includes(one.like) ? (one.like as Diet) : [],
    ),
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
      diets.includes(order.like) ||
      !orders.some(
        (one) =>
          one.do === 'eat' &&
          diets.includes(one.like) &&
          !suitsDiets(order.like, [one.like as Diet]),
      ),
  );

/** Another table, for one meal or for all. */
export function eat(order: Eat, work: Work): Outcome {
  const { like, meal, at, instead, days } = order;
  if (like === 'cheap' && !instead) return withCheaperTables(onDays(work, days), meal ?? null);
  const isDiet = diets.includes(like);
  if (isDiet && !meal && !instead) return withTablesFor(onDays(work, days), [like as Diet]);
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
    return !isAny && !!table && isLike(like, entry)(table);
  };
  const isServed = (at: number) =>
    entriesOf(work.plan.days[at]!).some((one) => isMeant(one) && isSo(one));
  const timed = meal && at !== undefined ? [(now: Work) => putMeal(now, meal, on, { at })] : [];
  if (on?.every(isServed)) return timed[0]?.(work) ?? refusedFor(work, 'nothing_changed');
  // What has to go on one day is nothing for the next.
  const left = (on ?? []).flatMap((at) =>
    entriesOf(work.plan.days[at]!).flatMap((one) => (isMeant(one) && one.stop?.stop_key) || []),
  );
  const mealless: number[] = [];
  const dear: string[] = [];
  const kept: string[] = [];
  const seated = (now: Work): Outcome => {
    const outcome = onEachDay(
      onDays(now, on),
      (day, at, each) => {
        const own = { ...each, plan: { ...each.plan, gone: [...(now.plan.gone ?? []), ...left] } };
        // Who names no meal has dinner in mind.
        for (const old of entriesOf(day).filter(isMeant).reverse()) {
          // A meal at a food hall is one as well.
          const seat = { ...old, meal: mealOf(old)! } as DayEntry;
          if (old.stop?.booking || isSo(old)) continue;
          const fed = tablesLike(like, old, own.telling.diets)
            .map((isWanted) => withTableFor(own, day, seat, isWanted))
            .find(Boolean);
          if (fed && like === 'other') dear.push(...dearTable(fed, seat));
          if (fed) return fed;
        }
        if (!on) return null;
        const isNew = !!meal && !entriesOf(day).some(isMeant);
        const free = isNew
          ? withMeal(own, day, meal, like)
          : isOpen(like)
            ? withoutTable(own, day, isMeant, !!named)
            : null;
        if (free && (!isNew || isFree(free, meal))) mealless.push(at);
        const tables = entriesOf(day).filter((one) => isMeant(one) && tableOf(one));
        if (!free && like === 'other') kept.push(...tables.flatMap(({ stop }) => stop?.name ?? []));
        return free;
      },
      'no_such_table',
      !on,
    );
    const { words } = work;
    const stays = kept.length ? [words.say('no_other_table', { places: words.list(kept) })] : [];
    const told = [
      ...mealless.map((at) => words.say('meal_free', { day: at + 1 })),
      ...dear.map((place) => words.say('dear_table', { place })),
      ...stays,
    ];
    if ('plan' in outcome) return { ...outcome, told };
    return stays[0] ? { refused: stays[0] } : outcome;
  };
  return inTurn(work, [...timed, seated]);
}
