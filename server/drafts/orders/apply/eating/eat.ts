import { cooksFor, feeds } from '../../../../planner/guide/diets';
import type { Position } from '../../../../planner/guide/distance';
import type { Restaurant } from '../../../../planner/guide/places.types';
import { entriesOf, isSame, type DayEntry } from '../../../../trips/hours/dayEntries';
import type { StoredDay } from '../../../../trips/trips';
import { withCheaperTables } from '../../../doing/cheaperTables';
import { isDone } from '../../../doing/isDone';
import { noFeast } from '../../../doing/mealAt';
import { withWantedTable } from '../../../doing/otherTable';
import { withTablesFor } from '../../../doing/tablesFor';
import { dearTables, mealsFree, tableOf } from '../../../doing/tablesTold';
import { isNearFor } from '../../../doing/turnTables';
import { mealOf } from '../../../hours/mealOf';
import { isAtOwnTable, isAtSetHour } from '../../../hours/whatStays';
import { asTimed } from '../../../hours/tableAsTimed';
import { daysAt, isAtSea, type Outcome, type Plan, type Work } from '../../../plan';
import { isKitchen, isOpen, tablesOf, type Eat } from './eatenLike';
import { atItsHouse, daysFor, housesTold, isNowhere, whyNoTable } from './houses';
import { eatNear } from './eatNear';
import { eatWhole } from './eatWhole';
import { withHallsKept } from './hallsKept';
import { isSeaside, isWithin, reachOf, spotNear, WALK } from './spotNear';
import { foundOn, guidePlace, type Found } from '../found';
import { putMeal } from './putMeal';
import { dietOf, isLike, isOfAny, LOCAL, partsOf, tablesLike, VIEW } from './tablesLike';
import { isFree, withFreeMeal, withMeal } from './withoutTable';
import { daysOr, inTurn, isTown, onDays, refusedFor } from '../working';

/** The meals that an order is about. */
interface Meant {
  order: Eat;
  /** Their days; null for any that has such a meal. */
  on: number[] | null;
  isMeant: (entry: DayEntry) => boolean;
  /** They are as they shall be. */
  isSo: (entry: DayEntry) => boolean;
  /** What they shall be near to. */
  spotOn: (day: StoredDay) => Position | null;
  /** Where they are eaten so far: what has to go on one day is nothing for the next. */
  left: string[];
}

const isAny = (like: string) => ['other', 'good', 'cheap'].includes(like);

/** Whether a table is as it is wanted, and not only another one. */
const isSoFor = (like: string) => (entry: DayEntry) => {
  const [table, diet] = [tableOf(entry), dietOf(like)];
  if (isAny(like) || !table) return false;
  // What a kitchen cooks for them is better than what it only isn't against.
  return diet ? cooksFor(table, [diet]) : isLike(like, entry)(table);
};

function meantBy(order: Eat, work: Work): Meant | { refused: string } {
  const { like, meal, instead, days } = order;
  const { plan, words } = work;
  const named = instead?.flatMap((one) => foundOn(plan, one, days));
  // "No steak on Saturday", and there is none.
  if (instead && !instead.length) return { refused: words.say('nothing_changed', {}) };
  if (named && !named.length) return { refused: words.say('which_stop', {}) };
  // "Carbonara one evening": where they have it already.
  const open = daysAt(work);
  const isEaten = ({ entry, at }: Found) =>
    open.includes(at) && feeds(tableOf(entry)!, work.telling.diets);
  const had =
    named || days || !isKitchen(like) ? [] : tablesOf(order, plan).filter(isEaten).slice(0, 1);
  // "Lunch near the Vatican, and pasta": on the day on which they are there.
  const there =
    order.near && order.near !== 'hotel' && !days ? foundOn(plan, order.near, null) : [];
  const known = [
    ...new Set((named ?? (there.length ? there.slice(0, 1) : had)).map(({ at }) => at)),
  ];
  const on = known.length ? known : daysOr(work, days);
  // "One lunch with stars" can be on any day.
  if (!on && isAny(like) && !(like === 'good' && meal))
    return { refused: words.say('which_day', {}) };
  const isMeant = (entry: DayEntry) => {
    if (named) return named.some((one) => isSame(one.entry, entry));
    return meal ? mealOf(entry) === meal : !!entry.meal;
  };
  const left = (on ?? [])
    .flatMap((at) => entriesOf(plan.days[at]!).filter(isMeant))
    .flatMap(({ stop }) => stop?.stop_key || []);
  const spotOn = order.near ? spotNear(work, order.near, days) : () => null;
  // Nobody knows the tables of Verona, where they go for a day.
  const isOut =
    typeof order.near === 'object' &&
    'place' in order.near &&
    guidePlace(order.near.place)?.type === 'day_trip';
  // "By the sea", where there is none
  const isSpot = !order.near || (on ?? [...plan.days.keys()]).some((at) => spotOn(plan.days[at]!));
  if (!isSpot || isOut) return { refused: words.say('no_such_table', {}) };
  const isRight = isSoFor(like);
  const isSo = (entry: DayEntry) => {
    const spots = (on ?? []).flatMap((at) => spotOn(plan.days[at]!) ?? []);
    const most = isSeaside(order.near) ? reachOf(order.near)[0]! : WALK;
    const isThere = !spots.length || spots.some((spot) => isWithin(most, tableOf(entry), spot));
    // "Chez Janou doesn't appeal, a bistro instead"
    const table = tableOf(entry);
    const isEaten = !!table && feeds(table, work.telling.diets);
    return !instead && isThere && isEaten && isRight(entry);
  };
  return { order, on, isMeant, isSo, left, spotOn };
}

/** The plan with another table for one of the meals of a day; null where none is found. */
function withOtherTable(
  work: Work,
  at: number,
  { order, on, isMeant, isSo, left, spotOn }: Meant,
): Plan | null {
  const { like, instead } = order;
  const day = work.plan.days[at]!;
  const spot = spotOn(day);
  // Who names no meal has dinner in mind, and with "another restaurant" the one that there is.
  const meals = entriesOf(day).filter(isMeant).reverse();
  const had = like === 'other' ? meals.filter((one) => tableOf(one) ?? isAtOwnTable(one)) : [];
  for (const old of had.length ? had : meals) {
    if (old.stop?.booking || isSo(old)) continue;
    const { wanted, otherwise } = tablesLike(like, old, work.telling.diets, work.isFestive);
    // Nobody crosses the town to pay more, or has a feast for a sausage, who only wants another one.
    const isWorth = (place: Restaurant) => isNearFor(place, old, day) && noFeast(old)(place);
    const worth = otherwise?.map(
      (isGood) => (place: Restaurant) => isGood(place) && (like !== 'other' || isWorth(place)),
    );
    // Who wants another table than this one doesn't want it on the next day either.
    const reach = (spot ? reachOf(order.near) : []).filter((most) => most < WALK || !isOfAny(like));
    const near = reach.flatMap((most) =>
      wanted.map((isRight) => (place: Restaurant) => isRight(place) && isWithin(most, place, spot)),
    );
    const isThere = !!spot && typeof order.near === 'object' && 'place' in order.near;
    const wishes = {
      // "Tapas in El Born" aren't had on the other side of the town.
      wanted: isThere ? near : [...near, ...wanted],
      otherwise: isThere ? [] : worth,
      mayTurn: !instead && !isOpen(like) && like !== LOCAL,
      isOfDish: !isOpen(like),
      isOfSeveral: (on?.length ?? 0) > 1,
      isAtHour: order.at !== undefined || isAtSetHour(old),
    };
    const fed = withWantedTable(work, at, old, left, wishes);
    if (fed) return { ...fed, days: fed.days.with(at, asTimed(old, fed.days[at]!, work)) };
  }
  return null;
}

/** What is told of the days for which there is no other table. */
interface Tableless {
  /** They eat wherever they like there now, or did so before. */
  mealless: number[];
  open: number[];
  /** The tables that stay. */
  kept: string[];
}

/** The same for a day without such a table: they can eat wherever they like, unless it is as it was. */
function withoutOther(work: Work, at: number, meant: Meant, isPlanned: boolean, told: Tableless) {
  const { order, on, isMeant } = meant;
  const { like, meal } = order;
  const day = work.plan.days[at]!;
  const own = entriesOf(day).filter(isMeant);
  const isNew = !!meal && !own.length;
  // "Another place for dinner every night" adds none on the way home.
  if (!on || (isNew && like === 'other' && isPlanned)) return null;
  const isSought = !!meal && on.length === 1 && isNowhere(like, work, at);
  const free = isNew
    ? withMeal(work, day, meal, isSought ? 'other' : like)
    : isOpen(like) || isSought
      ? withFreeMeal(work, day, isMeant, like === 'other' || isSought)
      : null;
  if (free && (!isNew || isFree(free, meal))) told.mealless.push(at);
  if (!free && like === 'other') {
    const tables = own.flatMap(({ stop }) => stop?.name ?? []);
    if (own.length && !tables.length) told.open.push(at);
    told.kept.push(...tables);
  }
  return free && { ...work.plan, days: work.plan.days.with(at, free) };
}

/** Another table on all days that are meant, or on the first that has one. */
function seated(work: Work, meant: Meant, isPlanned: boolean): Outcome {
  const { order, on } = meant;
  const { words } = work;
  const told: Tableless = { mealless: [], open: [], kept: [] };
  let { plan } = work;
  for (const at of on ? daysAt(onDays(work, on)) : daysFor(order, work)) {
    const meals = entriesOf(plan.days[at]!).filter(meant.isMeant);
    // "Tapas for every dinner" changes none that is so, and adds none on the way home.
    const isDone = meals.some(meant.isSo) || (!meals.length && isPlanned && (on?.length ?? 0) > 1);
    if (isAtSea(plan.days[at]!) || (isKitchen(order.like) && isDone)) continue;
    const now = { ...work, plan };
    plan =
      withOtherTable(now, at, meant) ??
      atItsHouse(order, now, at) ??
      withoutOther(now, at, meant, isPlanned, told) ??
      plan;
    if (!on && plan !== work.plan) break;
  }
  plan = withHallsKept(work, plan);
  const { mealless, open, kept } = told;
  const stays = kept.length ? [words.say('no_other_table', { places: words.list(kept) })] : [];
  if (plan === work.plan) {
    const [refused] = [...stays, ...mealsFree(words, open)];
    return refused ? { refused } : whyNoTable(work, order, on ?? []);
  }
  // Who asks for somewhere special expects that.
  const isSpecial =
    partsOf(order.like).some((one) => one === 'good' || one === VIEW) || work.isFestive;
  const dear = (isSpecial ? [] : (on ?? [])).flatMap((day) =>
    dearTables(work, work.plan.days[day]!, plan.days[day]!),
  );
  return {
    plan,
    told: [...housesTold(order, work, plan), ...mealsFree(words, mealless), ...dear, ...stays],
  };
}

/** Another table, for one meal or for all. */
export function eat(order: Eat, work: Work): Outcome {
  const { like, meal, near, days, at } = order;
  const done = eatWhole(order, work, eatLike);
  // "A quick lunch near the Colosseum" is near it, whatever they have there.
  if ('plan' in done || isDone(done.refused, work.words) || !isOfAny(like)) return done;
  if (!near || !meal) return done;
  return eatNear(work, meal, near, days, at === undefined ? {} : { at });
}

function eatLike(order: Eat, task: Work): Outcome {
  const { like, meal, at, instead, days } = order;
  // "We want to try francesinha in Porto" is one meal there.
  if (days && (isKitchen(like) || (like === 'good' && meal)) && isTown(task, days))
    return eatLike({ ...order, days: null }, onDays(task, days));
  // Who wants a dish wants the house that is known for it, whether plans are made of it or not.
  const isSought = isKitchen(like) || !!dietOf(like) || (like === 'good' && !!task.isFestive);
  const work = isSought ? { ...task, isWide: true } : task;
  if (like === 'cheap' && !instead && !order.near)
    return withCheaperTables(onDays(work, days), meal ?? null);
  const diet = dietOf(like);
  if (diet && !instead && !(meal && days)) return withTablesFor(onDays(work, days), [diet], meal);
  const meant = meantBy(order, work);
  if ('refused' in meant) return meant;
  const { on, isMeant, isSo } = meant;
  const mealsOn = (day: number) => entriesOf(work.plan.days[day]!).filter(isMeant);
  const timed = meal && at !== undefined ? [(now: Work) => putMeal(now, meal, on, { at })] : [];
  if (on?.every((day) => mealsOn(day).some(isSo)))
    return timed[0]?.(work) ?? refusedFor(work, 'nothing_changed');
  const isPlanned = !!on?.some((day) => mealsOn(day).length);
  return inTurn(work, [...timed, (now) => seated(now, meant, isPlanned)]);
}
