import type { Position } from '../../../../planner/guide/distance';
import type { Restaurant } from '../../../../planner/guide/places.types';
import { entriesOf, type DayEntry } from '../../../../trips/hours/dayEntries';
import { spotOf } from '../../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../../trips/trips';
import { treatAt } from '../../../doing/coffee';
import { onEachDay } from '../../../doing/eachDay';
import { isDone } from '../../../doing/isDone';
import { withFreeMeal } from '../../../doing/mealAt';
import { mealsFree } from '../../../doing/tablesTold';
import { mealOf } from '../../../hours/mealOf';
import { hasShow, isLocal, isOrdinary, isPlain, withTableFor } from '../../../hours/mealTables';
import { withNewMeal } from '../../../hours/newMeal';
import { NEARLY } from '../../../hours/tableHour';
import { whyNot } from '../../../hours/whyNot';
import {
  awayFrom,
  cityOfDay,
  daysAt,
  isInPlan,
  type Outcome,
  type Plan,
  type Work,
} from '../../../plan';
import type { Days, Meal, Place, What, When } from '../../order';
import { besideSpot } from './besideSpot';
import { eatAt } from './eatAt';
import { foundOn } from '../found';
import { atHouse } from './houses';
import { mealThere, putMeal, usual } from './putMeal';
import {
  CLOSE,
  hallFor,
  isBetter,
  isNear,
  isThere,
  isWithin,
  NEAR,
  spotNear,
  WALK,
  type Spot,
} from './spotNear';
import { isFree } from './withoutTable';
import { daysOr, firstOf, onDays, refusedFor } from '../working';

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
  const [own] = foundOn(work.plan, { place }, days);
  if (put && 'plan' in put && own) {
    // The market stood there before, and is their lunch now.
    const [now] = foundOn(put.plan, { place }, days);
    return now ? { ...put, told: [...(put.told ?? []), mealThere(work, now)] } : put;
  }
  if (put) return put;
  if (!own || mealOf(own.entry) !== meal) return null;
  const { at, entry } = own;
  const by = Math.abs((when.at ?? entry.from!) - entry.from!);
  const timed = by ? putMeal(work, meal, [at], when) : null;
  const isTurned =
    !timed || 'refused' in timed || orderOn(timed.plan, at) !== orderOn(work.plan, at);
  return isTurned && by <= NEARLY ? { plan: work.plan, told: [mealThere(work, own)] } : timed;
}

/** A food hall only where there is no other lunch. */
function mealsOn(day: StoredDay, meal: Meal): DayEntry[] {
  const own = entriesOf(day).filter((one) => one.meal === meal);
  return own.length ? own : entriesOf(day).filter((one) => mealOf(one) === meal);
}

/** The day with another table for its meal; null where that is near already, or none is. */
function withTableNear(
  work: Work,
  day: StoredDay,
  meal: Meal,
  spot: Spot | null,
  /** Its hour has been said. */
  isAtHour: boolean,
) {
  const [had] = mealsOn(day, meal);
  // A meal at a food hall is one as well.
  const old = had && ({ ...had, meal } as DayEntry);
  const isFit = (table: Restaurant) =>
    isOrdinary(table) && isPlain(table, meal) && !/\bvegan\b/i.test(table.cuisine);
  const within = (most: number, isWide = false, isMeant = isFit) => {
    if (!old || isThere(old, spot, most)) return null;
    const isWanted = (table: Restaurant) =>
      isMeant(table) && isWithin(most, table, spot) && isBetter(old, spot)(table);
    const seated = withTableFor({ ...work, isWide }, day, old, isWanted, isAtHour);
    const isThen = !!seated && mealsOn(seated, meal).some(({ from }) => from === old.from);
    return isThen || !isAtHour ? seated : null;
  };
  const isAny = (table: Restaurant) => isPlain(table, meal) && !hasShow(table);
  const city = cityOfDay(day);
  // A few steps more are better than a Japanese table in Rome.
  const isOwn = (table: Restaurant) => isFit(table) && !!city && isLocal(table, city);
  return (
    within(CLOSE) ??
    within(CLOSE, true, isOwn) ??
    within(NEAR) ??
    within(NEAR, true, isOwn) ??
    within(NEAR, true) ??
    within(WALK) ??
    within(WALK, true) ??
    within(WALK, true, isAny)
  );
}

/** "Dinner in Asakusa", on a day that is far from there */
function seatedThere(
  task: Work,
  day: StoredDay,
  at: number,
  meal: Meal,
  spot: Position | null,
): StoredDay | null {
  const isFit = (table: Restaurant) =>
    isOrdinary(table) && isPlain(table, meal) && !treatAt(table) && isWithin(NEAR, table, spot);
  const isFresh = (table: Restaurant) => isFit(table) && !isInPlan(task.plan, table.id);
  if (mealsOn(day, meal).some((one) => isNear(one, spot))) return null;
  return atHouse(task, at, meal, isFresh)?.days[at] ?? null;
}

/** No table is near: they eat wherever they like there, also on a day that had no such meal. */
function withMealThere(task: Work, day: StoredDay, meal: Meal, spot: Position | null) {
  const [own] = mealsOn(day, meal);
  if (!own)
    return withNewMeal(
      task,
      day,
      meal,
      usual[meal],
      (table) => isOrdinary(table) && isPlain(table, meal) && isWithin(WALK, table, spot),
    );
  const isAway = !!own.meal && !!own.stop && !own.stop.booking && !isThere(own, spot);
  return isAway ? withFreeMeal(task, day, meal) : null;
}

/** "Dinner by the sea", and then "at seven", when the only house there isn't open yet: why it stays as it is. */
function openLater(work: Work, now: Plan, meal: Meal, on: number[], hour: number): Outcome | null {
  const [at = 0] = on;
  const [old] = mealsOn(work.plan.days[at]!, meal);
  const [own] = mealsOn(now.days[at]!, meal);
  const isSame = !!old?.stop && own?.stop?.stop_key === old.stop.stop_key && own?.from === old.from;
  return isSame && Math.abs(old.from! - hour) > NEARLY ? whyNot(work, old, at, hour) : null;
}

/** A table near the spot that each day has for it. */
function seatedNear(
  work: Work,
  meal: Meal,
  on: number[],
  spotOn: (day: StoredDay) => Spot | null,
  when: When,
  /** Where none is near, they eat wherever they like. */
  mayBeFree = true,
): Outcome {
  const seated = (now: Work): Outcome => {
    const own = on.flatMap((at) => {
      const day = now.plan.days[at]!;
      return mealsOn(day, meal).map((one) => isNear(one, spotOn(day)));
    });
    const none = own.length > 0 && own.every(Boolean) ? 'nothing_changed' : 'no_such_table';
    // Of several days, none loses its table for that, and before a show, any will do.
    const isOne = on.length === 1 && when.limit !== 'latest';
    const seat = (day: StoredDay, at: number, task: Work) =>
      withTableNear(task, day, meal, spotOn(day), when.at !== undefined) ??
      (isOne ? seatedThere(task, day, at, meal, spotOn(day)) : null) ??
      (isOne && mayBeFree && !own.some(Boolean)
        ? withMealThere(task, day, meal, spotOn(day))
        : null);
    const outcome = onEachDay(onDays(now, on), seat, none);
    const { days } = 'plan' in outcome ? outcome.plan : now.plan;
    const free = isOne
      ? mealsFree(
          work.words,
          on.filter((at) => isFree(days[at]!, meal)),
        )
      : [];
    if ('refused' in outcome) return free[0] ? { refused: free[0] } : outcome;
    const far = on
      .map((at) => outcome.plan.days[at]!)
      .flatMap((day) =>
        mealsOn(day, meal).filter(({ stop }) => !isWithin(WALK, stop && spotOf(stop), spotOn(day))),
      )
      .flatMap(({ stop }) => stop?.name || []);
    const places = work.words.list(far);
    const stay = far.length ? [work.words.say('no_other_table', { places })] : [];
    return { ...outcome, told: [...free, ...stay] };
  };
  if (when.at === undefined) return seated(work);
  // At that hour another kitchen may be open, and the day may have had no such meal yet.
  const timed = putMeal(work, meal, on, when);
  if ('refused' in timed && !isDone(timed.refused, work.words)) return timed;
  const there = seated('plan' in timed ? { ...work, plan: timed.plan } : work);
  const late = 'plan' in there ? openLater(work, there.plan, meal, on, when.at) : null;
  if (late) return late;
  // Who eats in time for the show needn't do so round its corner.
  const isFine =
    'refused' in there && (when.limit === 'latest' || isDone(there.refused, work.words));
  return isFine ? timed : there;
}

/** Lunch on the way to the castle, or dinner near the hotel: that is on each day, where none is named. */
export function eatNear(
  work: Work,
  meal: Meal,
  near: What | 'hotel',
  days: Days,
  when: When = {},
): Outcome {
  const { plan } = work;
  const place =
    typeof near === 'object' && 'place' in near ? near.place : hallFor(work, near, days);
  const there = place && eatThere(work, meal, place, days, when);
  // "Dinner in Triana", whose market is over by then: near it.
  if (there && ('plan' in there || isDone(there.refused, work.words))) return there;
  const here = near === 'hotel' ? [] : foundOn(plan, near, days);
  const [own] = here.length || near === 'hotel' ? here : foundOn(plan, near, null);
  const usual = near === 'hotel' ? (daysOr(work, null) ?? [...plan.days.keys()]) : null;
  const on = days ?? (own ? [own.at] : usual);
  const spotOn = spotNear(work, near, days);
  const isKnown = (on ?? [...plan.days.keys()]).some((at) => spotOn(plan.days[at]!));
  if (!isKnown) return refusedFor(work, 'which_stop');
  if (on) return besideSpot(work, seatedNear(work, meal, on, spotOn, when), { meal, near, on });
  // "Dinner in Trastevere one night", where they have one there already
  const had = daysAt(work)
    .flatMap((at) => mealsOn(plan.days[at]!, meal).map((entry) => ({ entry, at })))
    .find(({ entry, at }) => isThere(entry, spotOn(plan.days[at]!)));
  if (had) return { plan, told: [mealThere(work, had)] };
  // "One lunch in the Marais": on the day that brings them nearest to it.
  const farFrom = (at: number) => {
    const spot = spotOn(plan.days[at]!);
    return spot ? awayFrom(plan.days[at]!, spot) : Infinity;
  };
  const nearest = daysAt(work).sort((one, other) => farFrom(one) - farFrom(other));
  return firstOf(nearest.map((at) => () => seatedNear(work, meal, [at], spotOn, when, false)));
}
