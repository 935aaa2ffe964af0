import { addDays } from '../../../planner/guide/calendar';
import { beginOn } from '../../doing/beginOn';
import { putBeside } from '../../doing/beside';
import { exchangeDays } from '../../doing/exchangeDays';
import { whyFlights } from '../../doing/flights';
import { sitAt } from '../../doing/sitAt';
import { turnMeals, turnStops } from '../../doing/turnStops';
import { mealOf } from '../../hours/mealOf';
import { isOver, type Outcome, type Work } from '../../plan';
import { knownPlace } from '../../../trips/hours/stopEntries';
import type { Days, Meal, Order, Refused, What } from '../order';
import { day } from './day';
import { drop } from './drop';
import { ease } from './ease';
import { eat } from './eating/eat';
import { foundOn, type Found } from './found';
import { free } from './free';
import { put } from './put';
import { stay } from './stay';
import { inWholeGuide } from './wholeGuide';
import { inTurn, refusedFor } from './working';

const reasons = {
  towns: 'towns_fixed',
  length: 'length_fixed',
  hotel: 'nights_elsewhere',
  breakfast: 'no_breakfast',
} as const satisfies Partial<Record<Refused, string>>;

type Own<Does extends Order['do']> = (order: Extract<Order, { do: Does }>, work: Work) => Outcome;

/** The second stop of a day, not counting where one eats. */
function visitCounted({ plan }: Work, what: What, days: Days): Found[] {
  if (typeof what !== 'object' || !('kind' in what) || !what.nth) return foundOn(plan, what, days);
  const visits = foundOn(plan, { kind: what.kind }, days).filter(({ entry }) => !entry.meal);
  return visits.slice(what.nth > 0 ? what.nth - 1 : what.nth).slice(0, 1);
}

/** "Swap lunch and the dome": what came before the lunch of its day comes after it. */
function turnAboutMeal(work: Work, found: Found[]): Outcome | null {
  const [sight, more] = found.filter(({ entry }) => !mealOf(entry));
  const meal = found.find(({ entry, at }) => mealOf(entry) && at === sight?.at);
  if (!sight?.entry.stop || more || !meal) return null;
  const side = sight.entry.from! < meal.entry.from! ? 'after' : 'before';
  return putBeside(work, { stop: sight.entry.stop, at: sight.at }, side, meal);
}

/** A meal with its table on another day, and not where it was. */
function mealMoved(work: Work, meal: Meal, { entry, at }: Found, on: number): Outcome {
  const { stop_key: key, name } = entry.stop ?? {};
  const what: What[] = [...(key ? [{ place: { key, name: name ?? '' } }] : []), { meal }];
  const out = (now: Work) => drop({ do: 'drop', what: [{ meal }], days: [at] }, now);
  const there = (now: Work) => put({ do: 'put', what, days: [on] }, now);
  return inTurn(work, key ? [there, out] : [out, there]);
}

const meals: What[] = [{ meal: 'lunch' }, { meal: 'dinner' }];

const swap: Own<'swap'> = ({ what: said, days }, work) => {
  // "Swap the two restaurants on Tuesday": a meal may be wherever they like.
  const what = said?.includes('tables') ? meals : said;
  if (what === meals && !days) return refusedFor(work, 'which_day');
  if (!what) {
    const [one, other, more] = days ?? [];
    return one === undefined || other === undefined || more !== undefined
      ? refusedFor(work, 'which_days')
      : exchangeDays(work, one, other);
  }
  const isCounted = what.some(
    (one) => typeof one === 'object' && 'kind' in one && one.kind === 'stop',
  );
  if (isCounted && !days) return refusedFor(work, 'which_day');
  const all = what.flatMap((one) => foundOn(work.plan, one, days));
  // Of "the first two stops", lunch is none where the other is a sight.
  const isMixed = isCounted && new Set(all.map(({ entry }) => !!entry.meal)).size > 1;
  const found = isMixed ? what.flatMap((one) => visitCounted(work, one, days)) : all;
  const turned = what.length === 2 && turnAboutMeal(work, found);
  if (turned) return turned;
  // "Saturday's dinner on Sunday", which has none yet
  const [own, ...others] = found;
  const [eaten] = what.flatMap((one) => (typeof one === 'object' && 'meal' in one ? one.meal : []));
  const free = days?.find((at) => at !== own?.at);
  if (own && !others.length && eaten && days?.length === 2 && free !== undefined)
    return mealMoved(work, eaten, own, free);
  const [lunch, dinner, third] = found;
  const isFree = found.some(({ entry }) => entry.is === 'meal');
  if (lunch && dinner && !third && isFree && lunch.at === dinner.at)
    return turnMeals(work, lunch.at, lunch.entry, dinner.entry);
  // "Swap the dinners on Friday and Saturday", of which one is wherever they like
  const open = found.find(({ entry }) => entry.is === 'meal');
  const table = found.flatMap(({ entry: { stop } }) => (stop && knownPlace(stop)) ?? [])[0];
  if (found.length === 2 && open?.entry.meal && table?.type === 'restaurant')
    return sitAt(work, table, open.at, open.entry.meal);
  const [one, other, more] = found.flatMap(({ entry: { stop }, at }) => (stop ? { stop, at } : []));
  return one && other && !more ? turnStops(work, one, other) : refusedFor(work, 'which_stop');
};

const trip: Own<'trip'> = ({ by, begins }, work) => {
  const first = work.plan.fromDate ?? work.plan.days[0]?.record.date;
  const from = begins ?? (first && by !== undefined ? addDays(first, by) : null);
  return from ? beginOn(work, from) : refusedFor(work, 'no_dates_yet');
};

/** One function carries out each order. None of them sees what was said. */
const doing: { [Does in Order['do']]: Own<Does> } = {
  put,
  drop,
  swap,
  eat,
  free,
  stay,
  day,
  ease,
  trip,
  keep: (_order, { plan }) => ({ plan }),
  // Only who has the plan of before can go back to it.
  undo: (_order, work) => refusedFor(work, 'nothing_undone'),
  refuse: ({ why }, work) =>
    why === 'flights' ? whyFlights(work) : refusedFor(work, reasons[why]),
};

/** A plan with an order carried out, or why that can't be. */
export function apply(order: Order, work: Work): Outcome {
  const { plan, telling } = work;
  const count = plan.days.length;
  if (order.days?.some((at) => !plan.days[at])) return refusedFor(work, 'no_such_day', { count });
  const past = order.days?.find((at) => isOver(plan.days[at]!, telling));
  if (past !== undefined && order.do !== 'keep' && order.do !== 'swap')
    return refusedFor(work, 'day_over', { day: past + 1 });
  return inWholeGuide(order, work, (own) =>
    (doing[order.do] as Own<Order['do']>)(order as never, own),
  );
}
