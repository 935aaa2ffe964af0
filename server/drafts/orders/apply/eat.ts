import { dietNotes } from '../../../planner/days/dietNotes';
import { feeds } from '../../../planner/guide/diets';
import type { Restaurant } from '../../../planner/guide/places.types';
import type { Diet } from '../../../planner/words/lexicon';
import { tell } from '../../../planner/words/said';
import { isSame, entriesOf, type DayEntry } from '../../../trips/hours/dayEntries';
import { knownPlace } from '../../../trips/hours/stopEntries';
import { withCheaperTables } from '../../doing/cheaperTables';
import { onEachDay } from '../../doing/eachDay';
import { withTablesFor } from '../../doing/tablesFor';
import { mealOf } from '../../hours/arrange';
import { withTableFor } from '../../hours/mealTables';
import type { Outcome, Work } from '../../plan';
import type { Order } from '../order';
import dishes from './dishes.json';
import { foundOn } from './found';
import { putMeal } from './putMeal';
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
  const seated = (now: Work) =>
    onEachDay(
      onDays(now, on),
      (day, _at, own) => {
        // Who names no meal has dinner in mind.
        for (const old of entriesOf(day).filter(isMeant).reverse()) {
          // A meal at a food hall is one as well.
          const seat = { ...old, meal: mealOf(old)! } as DayEntry;
          const fed =
            old.stop?.booking || isSo(old) ? null : withTableFor(own, day, seat, isLike(like, old));
          if (fed) return fed;
        }
        return null;
      },
      'no_such_table',
      !on,
    );
  return inTurn(work, [...timed, seated]);
}
