import { clockOf, type Window } from '../../../planner/guide/openHours';
import { kilometres } from '../../../planner/guide/distance';
import type { Restaurant } from '../../../planner/guide/places.types';
import { entriesOf, isSame, type DayEntry } from '../../../trips/hours/dayEntries';
import { spotOf } from '../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../trips/trips';
import { onEachDay } from '../../doing/eachDay';
import { eatenBy } from '../../doing/eatenBy';
import { isDone } from '../../doing/isDone';
import { mealsMoved } from '../../doing/hoursTold';
import { atOtherHour } from '../../doing/otherHour';
import { tables } from '../../doing/sitAt';
import { mealsFree } from '../../doing/tablesTold';
import { mealOf } from '../../hours/mealOf';
import { withEntryAt } from '../../hours/atHour';
import { tables as eaten } from '../../hours/dayItems';
import { isPlain, isUsual, withTableFor } from '../../hours/mealTables';
import { atTable, withNewMeal } from '../../hours/newMeal';
import { NEARLY } from '../../hours/tableHour';
import { daysAt, type Outcome, type Plan, type Work } from '../../plan';
import { sightOf } from '../../sightOf';
import type { Days, Meal, Place, What, When } from '../order';
import { foundOn, guidePlace, type Found } from './found';
import { eatAt } from './putPlace';
import { setTime } from './setTime';
import { daysOr, inTurn, onDays, onEach, refusedFor } from './working';

/** When people eat who don't say. */
export const usual = { lunch: 780, dinner: 1170 };
/** In kilometres. */
const NEAR = 1;

/** When people eat anyhow: "a later lunch" is none at four where it was late already. */
const seats = (meal: Meal): Window => [eaten[meal][0] - NEARLY, eaten[meal][1] + NEARLY];

const hasMeal = (work: Work, at: number, meal: Meal) =>
  entriesOf(work.plan.days[at]!).some((one) => mealOf(one) === meal);

/** Where one eats, where that isn't a restaurant or was all that is asked for. */
export const mealThere = ({ words }: Pick<Work, 'words'>, { entry, at }: Found): string =>
  words.say('meal_there', {
    day: at + 1,
    place: entry.stop?.name ?? '',
    time: clockOf(entry.from ?? 0),
  });

const orderOn = ({ days }: Plan, at: number) =>
  entriesOf(days[at]!)
    .map(({ stop, meal }) => stop?.stop_key ?? meal)
    .join();

/** "Lunch at the Naschmarkt": there, where it is nothing else already. Null: nobody eats there. */
export function eatThere(
  work: Work,
  meal: Meal,
  place: Place,
  days: Days,
  when: When = {},
): Outcome | null {
  const put = eatAt(work, place, days, when, meal);
  if (put) return put;
  const [own] = foundOn(work.plan, { place }, days);
  if (!own || mealOf(own.entry) !== meal) return null;
  const { at, entry } = own;
  const by = Math.abs((when.at ?? entry.from!) - entry.from!);
  const timed = by ? putMeal(work, meal, [at], when) : null;
  const isTurned =
    !timed || 'refused' in timed || orderOn(timed.plan, at) !== orderOn(work.plan, at);
  return isTurned && by <= NEARLY ? { plan: work.plan, told: [mealThere(work, own)] } : timed;
}

/** Lunch on the way to the castle. */
export function eatNear(work: Work, meal: Meal, near: What, days: Days, when: When = {}): Outcome {
  const isPlace = typeof near === 'object' && 'place' in near;
  const there = isPlace && eatThere(work, meal, near.place, days, when);
  if (there) return there;
  const here = foundOn(work.plan, near, days);
  const [place] = here.length ? here : foundOn(work.plan, near, null);
  const known = isPlace ? guidePlace(near.place)?.place : null;
  const spot = place?.entry.stop ? spotOf(place.entry.stop) : known;
  const on = days ?? (place ? [place.at] : null);
  if (!spot || !on) return refusedFor(work, spot ? 'which_day' : 'which_stop');
  const isNear = (table: Restaurant) => kilometres(table, spot) <= NEAR;
  const isThere = ({ stop }: DayEntry) => {
    const table = stop && spotOf(stop);
    return !!table && kilometres(table, spot) <= NEAR;
  };
  const own = on.flatMap((at) => entriesOf(work.plan.days[at]!).filter((one) => one.meal === meal));
  const seated = (now: Work) =>
    onEachDay(
      onDays(now, on),
      (day, _at, own) => {
        const old = entriesOf(day).find((one) => one.meal === meal);
        return old && !isThere(old) ? withTableFor(own, day, old, isNear) : null;
      },
      own.length && own.every(isThere) ? 'nothing_changed' : 'no_such_table',
    );
  const timed = when.at === undefined ? [] : [(now: Work) => putMeal(now, meal, on, when)];
  return inTurn(work, [seated, ...timed]);
}

/** Before or after a stop of its day. */
function eatBeside(
  work: Work,
  meal: Meal,
  { side, what }: NonNullable<When['beside']>,
  days: Days,
) {
  const [other] = foundOn(work.plan, what, days);
  const own = other && entriesOf(work.plan.days[other.at]!).find((one) => mealOf(one) === meal);
  if (!other || !own) return refusedFor(work, 'which_stop');
  const order = side === 'before' ? [own, other.entry] : [other.entry, own];
  const stop = other.entry.stop;
  // Meals stay at their hour if they can.
  const around = { side: side === 'before' ? 'after' : 'before', what: { meal } } as const;
  const ordered: Outcome = stop
    ? setTime(work, { stop, at: other.at }, { beside: around })
    : refusedFor(work, 'which_stop');
  if ('plan' in ordered || isDone(ordered.refused, work.words)) return ordered;
  // Where the order of the stops doesn't do, another hour of the meal may.
  const isInOrder = (day: StoredDay) => {
    const hourOf = (one: DayEntry) => entriesOf(day).find((entry) => isSame(entry, one))?.from ?? 0;
    return hourOf(order[0]!) < hourOf(order[1]!);
  };
  const day = work.plan.days[other.at]!;
  const moved = tables[meal]
    .map((hour) => withEntryAt(work, day, own, hour))
    .find((one) => one && isInOrder(one));
  return moved ? { plan: { ...work.plan, days: work.plan.days.with(other.at, moved) } } : ordered;
}

/** "Pick a restaurant for lunch, too": a table for a meal that has none, or that none is near. */
function seatedAt(work: Work, meal: Meal, on: number[]): Outcome {
  const seated = onEachDay(
    onDays(work, on),
    (day, _at, now) => {
      const free = entriesOf(day).find((one) => mealOf(one) === meal);
      const isGood = (place: Restaurant) => isUsual(place) && isPlain(place, meal);
      const sat = (free && withTableFor(now, day, free, isGood)) ?? atTable(now, day, meal);
      return sat === day ? null : sat;
    },
    'nothing_changed',
  );
  return 'plan' in seated ? seated : { refused: mealsFree(work.words, on).join(' ') };
}

/** A meal at another time, or one that a day hasn't had. */
export function putMeal(work: Work, meal: Meal, named: Days, when: When = {}): Outcome {
  const { at, by, limit, beside } = when;
  const days = daysOr(work, named);
  if (beside) return eatBeside(work, meal, beside, days);
  const isMeant = (one: DayEntry) => mealOf(one) === meal;
  const all = daysAt(onDays(work, days));
  const withMeal = days?.filter((on) => hasMeal(work, on, meal)) ?? [];
  if (by !== undefined)
    return days
      ? onEach(work, withMeal.length ? withMeal : days, (now) =>
          atOtherHour(now, isMeant, meal, { by }),
        )
      : atOtherHour(work, isMeant, meal, { by, within: seats(meal) });
  const unseated = (days ?? []).filter((on) =>
    entriesOf(work.plan.days[on]!).some((one) => one.is === 'meal' && one.meal === meal),
  );
  if (at === undefined && unseated.length) return seatedAt(work, meal, unseated);
  if (at === undefined)
    return onEachDay(
      onDays(work, days),
      (day, on, now) => (hasMeal(now, on, meal) ? null : withNewMeal(now, day, meal, usual[meal])),
      'nothing_changed',
    );
  if (limit === 'latest') return eatenBy(meal, at)(onDays(work, days));
  const isSo = ({ from }: DayEntry) => from === at || (limit === 'earliest' && from! > at);
  // Where no day is named, it is about the meals that there are.
  const open = all.filter((on) => {
    const own = entriesOf(work.plan.days[on]!).filter(isMeant);
    if (own.length) return !own.every(isSo);
    // Of several days, the one of the flight home needs no dinner for that.
    return !!days && (days.length === 1 || !work.plan.days[on]!.record.needs_departure_flight);
  });
  // Who puts in lunch may not have seen that the market is one.
  const halls = (plan: Plan) =>
    open.flatMap((on) => foundOn(plan, { meal }, [on]).filter(({ entry }) => sightOf(entry)));
  const isEachDay = open.length > 1;
  const put = onEach(work, open, (now) => atOtherHour(now, isMeant, meal, { at, isEachDay }));
  if (open.length && 'plan' in put) {
    const moved = mealsMoved(onDays(work, open), put.plan, isMeant, at);
    const there = halls(put.plan).map((one) => mealThere(work, one));
    return 'plan' in moved ? { ...moved, told: [...(moved.told ?? []), ...there] } : moved;
  }
  return open.length
    ? put
    : refusedFor(work, all.some((on) => hasMeal(work, on, meal)) ? 'nothing_changed' : 'which_day');
}
