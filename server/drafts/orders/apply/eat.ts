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
import { withTableFor } from '../../hours/mealTables';
import { withNewMeal } from '../../hours/newMeal';
import type { Outcome, Work } from '../../plan';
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
  if (diets.includes(like)) return (place) => feeds(place, [like as Diet]);
  if (like === 'good') return ({ price }) => price >= (tableOf(old)?.price ?? 0);
  if (like === 'cheap') return ({ price }) => price < (tableOf(old)?.price ?? Infinity);
  if (like === 'other') return () => true;
  const cuisine = dishes[like as keyof typeof dishes] as string | undefined;
  const pattern = new RegExp(`\\b(?:${cuisine ?? '(?!)'})\\b`, 'i');
  return (place) => pattern.test(place.cuisine);
}

/** The kitchen isn't against it, and more nobody knows. */
export const whyServed = ({ like }: Eat, { words }: Pick<Work, 'words'>): string | null =>
  diets.includes(like)
    ? dietNotes([like as Diet])
        .map((note) => tell(note, words))
        .join(' ')
    : null;

/** No table suits them: they eat all the same, wherever they like. */
function withoutTable(
  work: Work,
  day: StoredDay,
  isMeant: (entry: DayEntry) => boolean,
  meal?: Meal,
): StoredDay | null {
  const entries = entriesOf(day);
  const own = entries.filter(isMeant);
  // What they have just taken out was the meal.
  if (!own.length) return meal ? withNewMeal(work, day, meal, usual[meal]) : null;
  const old = own.findLast((one) => tableOf(one) && !one.stop?.booking);
  if (!old) return own.some((one) => !one.stop) && work.plan.gone?.length ? day : null;
  const left = entries.map((one): DayEntry =>
    one === old ? { is: 'meal', meal: mealOf(old)!, from: old.from, to: old.to } : one,
  );
  return withEntries(day, left, work.telling);
}

/** Whatever table is looked for: it is for people who eat like that. */
export const eatingAs = (orders: Order[], work: Work): Work =>
  eatingOnly(
    work,
    orders.flatMap((one) =>
      one.do === 'eat' && diets.includes(one.like) ? (one.like as Diet) : [],
    ),
  );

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
  const mealless: number[] = [];
  const seated = (now: Work): Outcome => {
    const outcome = onEachDay(
      onDays(now, on),
      (day, at, own) => {
        // Who names no meal has dinner in mind.
        for (const old of entriesOf(day).filter(isMeant).reverse()) {
          // A meal at a food hall is one as well.
          const seat = { ...old, meal: mealOf(old)! } as DayEntry;
          const fed =
            old.stop?.booking || isSo(old) ? null : withTableFor(own, day, seat, isLike(like, old));
          if (fed) return fed;
        }
        const free =
          on && (isDiet || like === 'other') ? withoutTable(own, day, isMeant, meal) : null;
        if (free) mealless.push(at);
        return free;
      },
      'no_such_table',
      !on,
    );
    const told = mealless.map((at) => work.words.say('meal_free', { day: at + 1 }));
    return 'plan' in outcome ? { ...outcome, told } : outcome;
  };
  return inTurn(work, [...timed, seated]);
}
