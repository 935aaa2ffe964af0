import { entriesOf, isSame, rowOf, type DayEntry } from '../../../trips/hours/dayEntries';
import { knownPlace } from '../../../trips/hours/stopEntries';
import { isMealAfter } from '../../doing/askedDays';
import { hours, inWayOf } from '../../doing/freeHours';
import { isSameDay } from '../../draftDays';
import { mealOf } from '../../hours/mealOf';
import { keysOn, visitsOf, type Plan, type Work } from '../../plan';
import { isTable } from '../../sightOf';
import type { Meal, Order, What } from '../order';
import { activityOn } from './activity';
import { goneBy } from './drop';
import { foundOn, isHouse, nameOf } from './found';
import { timedOn, isPut } from './isPut';
import { isAsLong } from './stay';

const isDayOut = (plan: Plan, at: number) =>
  visitsOf(plan.days[at]!).some((stop) => knownPlace(stop)?.type === 'day_trip');
const isNamed = (what: What) =>
  typeof what === 'object' && ('place' in what || !!('nth' in what && what.nth));

/** Where a table of another day is had instead, that day has the one that made room. */
const gaveTable = (order: Order, before: Plan, after: Plan, at: number) =>
  order.do === 'eat' &&
  timedOn(before, at).some(
    (one) =>
      isTable(one) &&
      order.days?.some((on) => timedOn(after, on).some((now) => isSame(now, one))) &&
      timedOn(after, at).some((now) => isTable(now) && now.meal === one.meal),
  );

/** Whether an order may change a day: it names it, or what it names stands there before or after. */
function mayChange(order: Order, before: Plan, after: Plan, at: number): boolean {
  if (order.do === 'trip') return true;
  if (order.do === 'keep' || order.do === 'refuse') return false;
  // What is closed on its new day is on a third one, which loses nothing for that.
  if (order.do === 'swap' && !order.what && !order.days?.includes(at)) {
    const stands = keysOn(after.days[at]!);
    return keysOn(before.days[at]!).every((key) => stands.includes(key));
  }
  // Where a garden is shut by then, another evening may have a viewpoint.
  if (order.do === 'put' && order.when?.sun === 'set' && !order.days) return true;
  if (order.do === 'ease' && order.to?.includes(at)) return true;
  const what = 'what' in order ? (order.what ?? []) : [];
  const also = order.do === 'put' || order.do === 'eat' ? (order.instead ?? []) : [];
  // "Lunch at the Naschmarkt", which stood on another day
  const near = order.do === 'put' && order.near && order.near !== 'hotel' ? [order.near] : [];
  const beside = order.do === 'put' && order.when?.beside ? [order.when.beside.what] : [];
  const stands = [...what, ...also, ...near, ...beside].some(
    (one) =>
      isNamed(one) &&
      [before, after].some((plan) => foundOn(plan, one, null).some((own) => own.at === at)),
  );
  if (stands || order.days?.includes(at) || gaveTable(order, before, after, at)) return true;
  // A day out of town takes its day, and what stood there finds others.
  const isTrip = what.some((one) =>
    foundOn(after, one, order.days).some((own) => isDayOut(after, own.at)),
  );
  // "A boat trip on Monday": the one of Thursday.
  const isMoved = what.some((one) =>
    foundOn(before, one, [at]).some((old) =>
      foundOn(after, one, order.days).some((now) => isSame(now.entry, old.entry)),
    ),
  );
  return isTrip || isMoved || (!order.days && !(what.length && what.every(isNamed)));
}

/** A food hall makes room where another table is asked for: nobody has lunch twice. */
const isAboutTables = (order: Order) =>
  order.do === 'eat' ||
  (order.do === 'put' &&
    order.what.some(
      (what) => isHouse(what) || (typeof what === 'object' && 'meal' in what && !!order.near),
    ));

/** Stops that are no longer in the plan, though nothing in the order is about them. */
function lostBy(order: Order, before: Plan, after: Plan): string[] {
  if (order.do === 'trip') return [];
  const left = after.days.flatMap(visitsOf);
  const gone = before.days.flatMap((day, at) =>
    entriesOf(day)
      .filter(({ stop }) => stop && !left.some((one) => rowOf(one) === rowOf(stop)))
      .filter(({ stop }) => !left.some((one) => one.stop_key && one.stop_key === stop!.stop_key))
      .map((entry) => ({ entry, at })),
  );
  const meant =
    order.do === 'drop'
      ? goneBy(order, before)
      : order.do === 'put' || order.do === 'eat'
        ? (order.instead ?? []).flatMap((one) => {
            const there = foundOn(before, one, order.days);
            return there.length ? there : foundOn(before, one, null);
          })
        : [];
  const isOpen = order.do === 'free' || order.do === 'day' || order.do === 'ease';
  // Who goes to Siena sees little else on that day.
  const tripsIn = (plan: Plan) =>
    (order.do === 'put' ? order.what : [])
      .flatMap((what) => foundOn(plan, what, order.days))
      .flatMap((one) => (isDayOut(plan, one.at) ? one.at : []));
  const old = tripsIn(before);
  const out = tripsIn(after).filter((at) => !old.includes(at));
  const isMeant = ({ entry, at }: (typeof gone)[number]) =>
    isOpen ||
    out.includes(at) ||
    // Whole days change places, though one of them ends before dinner.
    (order.do === 'swap' && !order.what && isTable(entry)) ||
    meant.some((one) => isSame(one.entry, entry)) ||
    // Another table, or wherever one likes: the meal is still there.
    ((isTable(entry) || (isAboutTables(order) && !!mealOf(entry))) &&
      order.do !== 'drop' &&
      timedOn(after, at).some((one) => mealOf(one) === mealOf(entry)));
  return gone.filter((one) => !isMeant(one)).map(nameOf);
}

/** Meals that a day has no longer, though the order is about something else. */
function mealsLost(order: Order, before: Plan, after: Plan): Meal[] {
  if (order.do !== 'put' && order.do !== 'eat' && !(order.do === 'swap' && order.what)) return [];
  const named = [
    ...('what' in order ? (order.what ?? []) : []),
    ...('instead' in order ? (order.instead ?? []) : []),
  ];
  const moved = named.flatMap((one) => foundOn(before, one, null));
  return before.days.flatMap((day, at) =>
    isSameDay(day, after.days[at]!) || isDayOut(after, at)
      ? []
      : timedOn(before, at).flatMap((entry) => {
          const meal = mealOf(entry);
          const isMoved = moved.some((one) => isSame(one.entry, entry));
          const isHad = timedOn(after, at).some((one) => mealOf(one) === meal);
          return meal && !isMoved && !isHad ? meal : [];
        }),
  );
}

/** Whether all that an order says has come true. */
function isTrue(order: Order, before: Plan, after: Plan, telling: Work['telling']): boolean {
  const each = (days: number[] | null, isSo: (at: number) => boolean) =>
    (
      days ?? [...after.days.keys()].filter((at) => !isSameDay(before.days[at]!, after.days[at]!))
    ).every(isSo);
  switch (order.do) {
    case 'put':
      return isPut(order, before, after, telling.month);
    case 'drop':
      return goneBy(order, before).every(
        ({ entry, at }) =>
          !entriesOf(after.days[at]!).some(
            (one) => isSame(one, entry) && (one.stop || !entry.stop),
          ),
      );
    case 'stay':
      return isAsLong(order, before, after, telling);
    case 'swap':
      return (
        !!order.what || each(order.days, (at) => !isSameDay(before.days[at]!, after.days[at]!))
      );
    case 'free': {
      const { part, from = 0, to = Infinity, minutes, after: what } = order;
      if (order.activity) return each(order.days, (at) => !!activityOn(after.days[at]!, order));
      if (minutes !== undefined || what) return true;
      if (part && order.from === undefined && order.to === undefined)
        return each(order.days, (at) => !inWayOf(timedOn(after, at), hours[part]).length);
      const isInWay = (entry: DayEntry) =>
        !!entry.stop && !isTable(entry) && entry.from! >= from && entry.from! < to;
      return each(order.days, (at) => !timedOn(after, at).some(isInWay));
    }
    case 'day':
      return each(order.days, (at) =>
        timedOn(after, at).every(
          (one) =>
            (order.begins === undefined || one.from! >= order.begins) &&
            (order.ends === undefined || one.to! <= order.ends || isMealAfter(one, order.ends)),
        ),
      );
    default:
      return true;
  }
}

/**
 * Whether an order has done what it says and nothing else, whatever has carried it out; else why the plan
 * stays as it was.
 */
export function check(
  order: Order,
  before: Plan,
  after: Plan,
  { words, telling }: Pick<Work, 'words' | 'telling'>,
): string | null {
  const beyond = after.days.findIndex(
    (day, at) => !isSameDay(before.days[at]!, day) && !mayChange(order, before, after, at),
  );
  if (beyond >= 0) return words.say('would_change_day', { day: beyond + 1 });
  const meals = mealsLost(order, before, after).map((meal) => words.say(`meal_${meal}`, {}));
  const lost = [...lostBy(order, before, after), ...meals];
  if (lost.length) return words.say('would_lose', { places: words.list(lost) });
  return isTrue(order, before, after, telling) ? null : words.say('not_as_asked', {});
}
