import type { TripStop } from '../../../../src/records/trip';
import { isBetweenMeals, mealAt } from '../../../planner/days/chooseMeals';
import type { Sight } from '../../../planner/guide/places.types';
import { treatAt } from '../../doing/coffee';
import { hours } from '../../doing/inPart';
import { isOn, movePlace, withoutStop } from '../../doing/movePlace';
import { newThen, withNewThen, type Then } from '../../doing/newThen';
import { sitAt } from '../../doing/sitAt';
import { addPlace } from '../../hours/addPlace';
import { mealOf } from '../../hours/mealOf';
import { setTo } from '../../hours/whatStays';
import { isBehind } from '../../hours/behind';
import { withEntries } from '../../hours/fitting';
import { noticedOn } from '../../hours/noticed';
import { whyNot } from '../../hours/whyNot';
import {
  cityOfDay,
  daysAt,
  isJourney,
  isSameTown,
  type Outcome,
  type Plan,
  type Standing,
  type Work,
} from '../../plan';
import { entriesOf } from '../../../trips/hours/dayEntries';
import type { Days, Meal, Place, When } from '../order';
import { guidePlace, isVisited, standingOf } from './found';
import { putTreat } from './putTreat';
import { entryOf, setTime, sunHours } from './setTime';
import { firstOf, onDays, refusedFor } from './working';

/** A plan with a new stop, for which nothing on its day has made room yet: it will have another time there. */
function withOthersAsTheyWere(work: Work, put: Plan, meant: Standing): Plan {
  const entry = entryOf(put, meant);
  const day = work.plan.days[meant.at]!;
  if (entry?.from == null || mealOf(entry)) return put;
  const entries = [...entriesOf(day), entry].sort(
    (one, other) => (one.from ?? 0) - (other.from ?? 0),
  );
  return { ...put, days: put.days.with(meant.at, withEntries(day, entries, work.telling)) };
}

/** What has been put on a day, and then at its time there. */
function thenAt(
  work: Work,
  place: Place,
  at: number | null,
  when: When | undefined,
  put: Outcome,
): Outcome {
  if ('refused' in put || !when) return put;
  const meant = standingOf(put.plan, place, at === null ? null : [at]);
  if (!meant) return put;
  const plan = withOthersAsTheyWere(work, put.plan, meant);
  const timed = setTime({ ...work, plan }, meant, when);
  const isSo = 'refused' in timed && timed.refused === work.words.say('nothing_changed', {});
  return isSo ? put : timed;
}

/** When something shall be that is new to a day, where its hours alone say so. */
export function newOn(
  work: Work,
  at: number | null,
  when: When = {},
  minutes?: number,
): Then | null {
  const { at: hour, limit, part, sun, beside } = when;
  if (hour !== undefined) return at === null || limit ? null : hour;
  if (beside && typeof beside.what === 'object' && 'meal' in beside.what)
    return { side: beside.side, meal: beside.what.meal };
  if (part) return hours[part];
  return sun && at !== null ? sunHours(work.plan, at, sun, work.telling.month, minutes) : null;
}

/** A stop of another day on this one, and there at its time. */
function moveThere(work: Work, meant: Standing, place: Place, at: number, when?: When): Outcome {
  const { plan } = work;
  const entry = entryOf(plan, meant);
  const isNear = cityOfDay(plan.days[at]!) === cityOfDay(plan.days[meant.at]!);
  const isTimed = isNear && entry?.from != null && !entry.meal;
  const then = isTimed && newOn(work, at, when, entry.to! - entry.from!);
  // Who comes for the sunset is there when it gets dark.
  const own = when?.sun && entry ? setTo(entry, entry.from!) : entry;
  const day = then && withNewThen(work, plan.days[at]!, own!, then);
  return day
    ? { plan: { ...plan, days: withoutStop(plan, meant, work).with(at, day) } }
    : thenAt(work, place, at, when, movePlace(work, meant, at));
}

/** How long a day's visits and meals take together. */
const minutesOn = ({ plan }: Work, at: number) =>
  entriesOf(plan.days[at]!).reduce((sum, { from, to }) => sum + (to ?? 0) - (from ?? 0), 0);

/** What each minute of a day costs that is taken already. */
const FULL = 0.1;
/** Nobody minds a day that ends by then. */
const TEATIME = 1020;
const endOf = ({ days }: Plan, at: number) =>
  Math.max(TEATIME, ...entriesOf(days[at]!).flatMap(({ to }) => to ?? []));

/** "On another day", "on Monday or Tuesday": the one that changes the least, and is neither full nor longer for it. */
function onBestOf(work: Work, days: number[], put: (at: number) => Outcome, asked?: TripStop) {
  const { plan } = work;
  const ways = days.map((at) => ({ at, way: put(at) }));
  const [best] = ways
    .flatMap(({ at, way }) => {
      if ('refused' in way) return [];
      const longer = endOf(way.plan, at) - endOf(plan, at);
      const change = noticedOn(plan.days, way.plan.days, asked);
      return { way, cost: change + Math.max(0, longer) + minutesOn(work, at) * FULL };
    })
    .sort((one, other) => one.cost - other.cost);
  return best?.way ?? ways[0]!.way;
}

/** A place that isn't in the plan yet. */
function addNew(work: Work, place: Place, days: Days, when?: When): Outcome {
  const found = guidePlace(place);
  if (!found) return refusedFor(work, 'unknown_stop');
  const minutes = 'minutes' in found.place ? found.place.minutes : undefined;
  const addOn = (at: number | null): Outcome => {
    const own = { ...(at === null ? work : onDays(work, [at])), at };
    const then = newOn(work, at, when, minutes);
    const put = then && newThen(found, then)(own);
    if (put && ('plan' in put || (!when?.sun && when?.at === undefined))) return put;
    return thenAt(work, place, at, when, addPlace(own, found));
  };
  if (days?.length === 1) return addOn(days[0]!);
  const there = daysAt(onDays(work, days));
  const near = there.filter((at) =>
    cityOfDay(work.plan.days[at]!)?.sights.some(({ id }) => id === found.place.id),
  );
  const tried = near.length ? near : there;
  // Where no day has a gap for it, one may still have the time.
  if (!when && !days) {
    const byTime = near.sort((one, other) => minutesOn(work, one) - minutesOn(work, other));
    return firstOf([null, ...byTime].map((at) => () => addOn(at)));
  }
  if (days) return onBestOf(work, tried, addOn);
  return firstOf([...(when?.sun ? [] : [null]), ...tried].map((at) => () => addOn(at)));
}

/** Nobody calls it early from then on. */
const [EARLY, NOON] = [600, 720];

/**
 * When its own day has no such hour, another one of its town may: who arrives at eleven is nowhere before the
 * crowds, and nobody sees the sun rise on the way there, or set who has gone home by then.
 */
function onAnyDay(work: Work, meant: Standing, place: Place, when: When): Outcome {
  const here = setTime(work, meant, when);
  const { plan, words } = work;
  const stands = entryOf(plan, meant);
  // Who asks for the morning for what stands there already means early.
  const isEarly =
    when.edge === 'first' || (when.part === 'forenoon' && (stands?.from ?? NOON) < NOON);
  const isMorning = isEarly || when.part === 'forenoon';
  const isThen = ({ days }: Plan, at: number) => {
    const own = entriesOf(days[at]!).find(({ stop }) => stop?.stop_key === meant.stop.stop_key);
    return !isMorning || (own?.from ?? 0) <= EARLY;
  };
  const isSame = 'refused' in here && here.refused === words.say('nothing_changed', {});
  const isHere = 'plan' in here || isSame;
  const own = plan.days[meant.at]!;
  const other = when.beside?.what;
  const isAtDinner = typeof other === 'object' && 'meal' in other && other.meal === 'dinner';
  const isEvening = when.sun === 'set' || when.part === 'evening' || isAtDinner;
  const isLeaving = isEvening && !!own.record.needs_departure_flight;
  if (!when.sun && !isMorning && !isLeaving) return here;
  const isFine = isSame || !isLeaving;
  if (isHere && isFine && isThen('plan' in here ? here.plan : plan, meant.at)) return here;
  const others = daysAt(work).filter(
    (at) =>
      at !== meant.at &&
      isSameTown(plan.days[at]!, own) &&
      (isEvening || !isJourney(plan.days[at]!)),
  );
  const changeOf = (one: { plan: Plan }) => noticedOn(plan.days, one.plan.days, meant.stop);
  const [elsewhere] = others
    .flatMap((at) => {
      const moved = moveThere(work, meant, place, at, when);
      return 'plan' in moved && isThen(moved.plan, at) ? { moved, change: changeOf(moved) } : [];
    })
    .sort((one, other) => one.change - other.change);
  // Eleven is still the morning, where nothing else has to move for it.
  const isBetter =
    isEarly || isLeaving || !('plan' in here) || (elsewhere?.change ?? Infinity) < changeOf(here);
  if (elsewhere && isBetter) return elsewhere.moved;
  return isSame && stands && when.part === 'forenoon'
    ? whyNot(work, stands, meant.at, [0, EARLY])
    : here;
}

const [FIRST_TABLE, FIRST_HALL, EVENING] = [660, 690, 960];

/** For which meal a restaurant is wanted; null for a coffee, or where only the table is named. */
function mealAsked({ at, part }: When): Meal | null {
  if (at !== undefined) return at < FIRST_TABLE ? null : at < EVENING ? 'lunch' : 'dinner';
  return part === 'afternoon' ? 'lunch' : part === 'evening' ? 'dinner' : null;
}

/** Who wants to have lunch at a market can. */
const hasFood = ({ kind, tags }: Sight) => kind === 'market' && tags.includes('foodie_experiences');

/** And for which one a food hall is, where people also go between meals. */
const mealAtHall = ({ at, part }: When): Meal | null =>
  part === 'afternoon' || (at !== undefined && (at < FIRST_HALL || isBetweenMeals(at)))
    ? null
    : mealAsked({ at, part });

/** "Lunch at Pandeli on Tuesday": the day has one lunch, and it is there. Null: it is about no meal. */
export function eatAt(
  work: Work,
  place: Place,
  days: Days,
  when: When = {},
  meal?: Meal,
): Outcome | null {
  const found = guidePlace(place);
  const isHall = found?.type === 'sight' && (meal ? hasFood(found.place) : !!mealAt(found.place));
  if (!found || (found.type !== 'restaurant' && !isHall)) return null;
  if (when.beside || when.by !== undefined || when.limit) return null;
  const own = standingOf(work.plan, place, days);
  const entry = own && entryOf(work.plan, own);
  const had = entry && mealOf(entry);
  const eaten = meal ?? (isHall ? mealAtHall(when) : (mealAsked(when) ?? had));
  const on = days ?? (own ? [own.at] : null);
  const isThere = own && on?.includes(own.at) && had === eaten;
  if (!eaten || !on || isThere || own?.stop.booking) return null;
  return firstOf(on.map((at) => () => sitAt(work, found, at, eaten, when.at)));
}

/** A place on a day, at a time, or both: it is added, or moved there. */
export function putPlace(work: Work, place: Place, days: Days, when?: When): Outcome {
  const { plan, telling } = work;
  const meant = standingOf(plan, place, days);
  if (isVisited(plan, place)) return refusedFor(work, 'place_behind', { place: place.name });
  if (meant && isBehind(meant, plan, telling))
    return refusedFor(work, 'place_behind', { place: place.name });
  const eaten = eatAt(work, place, days, when);
  if (eaten) return eaten;
  const found = guidePlace(place);
  const treat = !meant && found?.type === 'restaurant' && treatAt(found.place);
  if (treat) return putTreat(work, treat, days, when, { only: found.place });
  if (!meant) return addNew(work, place, days, when);
  if (!days || days.includes(meant.at)) {
    if (when)
      return days ? setTime(onDays(work, days), meant, when) : onAnyDay(work, meant, place, when);
    return days ? refusedFor(work, 'nothing_changed') : isOn(work, meant);
  }
  return onBestOf(work, days, (at) => moveThere(work, meant, place, at, when), meant.stop);
}
