import { kilometres, type Position } from '../../../../planner/guide/distance';
import { serves } from '../../../../planner/guide/dishes';
import { restaurantsOf } from '../../../../planner/guide/places';
import type { CityRecord, Restaurant, Sight } from '../../../../planner/guide/places.types';
import { entriesOf, lasting } from '../../../../trips/hours/dayEntries';
import { entryFor, spotOf } from '../../../../trips/hours/stopEntries';
import type { StoredDay } from '../../../../trips/trips';
import { isForMeals, isTreat } from '../../../../planner/guide/treats';
import { serving } from '../../../doing/coffee';
import { onEachDay } from '../../../doing/eachDay';
import { hours } from '../../../doing/freeHours';
import { nothingMore, onBestDay, richerDay, withSight } from '../../../doing/moreOf';
import { withNewThen, type Then } from '../../../doing/newThen';
import { noticed, noticedOn } from '../../../hours/noticed';
import {
  cityOfDay,
  daysAt,
  isInPlan,
  newStop,
  sightsFor,
  stillWanted,
  type Outcome,
  type Work,
} from '../../../plan';
import { orElse } from '../../kindsOf';
import type { Days, When } from '../../order';
import { foundOn, type Found } from '../found';
import { bestOfKind, onFullDay, outOfTown } from './bestOfKind';
import { newOn } from './timeThere';
import { putPlace } from './putPlace';
import { putTreat } from './putTreat';
import { isOneEnough } from '../suits';
import { sunHours } from '../sunHours';
import { isTown, onDays, refusedFor } from '../working';

/** In minutes. */
const A_DRINK = 60;
/** What is seen at night, where nobody else goes in the evening. */
const NIGHTLY = ['bar', 'rooftop', 'music', 'club'];
/** What a walk through a quarter is as well. */
const ANY = ['stop', 'walk', 'quarter'];
/** In kilometres. */
const NEAR = 3;
/** So many are tried. */
const MOST = 12;

/** The best that a town has and the plan doesn't. */
const freeIn = (city: CityRecord, work: Work, isWanted: (sight: Sight) => boolean): Sight[] =>
  stillWanted(
    sightsFor(work, city).filter((one) => isWanted(one) && !isInPlan(work.plan, one.id)),
    work.plan,
  ).slice(0, MOST);

/** A sight that is new to its day, at an hour that was said or beside a meal. */
function sightThen(
  work: Work,
  day: StoredDay,
  isWanted: (sight: Sight) => boolean,
  then: Then,
  minutes?: number,
) {
  const city = cityOfDay(day);
  for (const place of city ? freeIn(city, work, isWanted) : []) {
    const stop = newStop({ type: 'sight', place }, city!, work.newRow());
    const entry = entryFor(stop)!;
    const placed = withNewThen(work, day, minutes ? lasting(entry, minutes) : entry, then);
    if (placed) return placed;
  }
  return null;
}

/** What each kilometre from the park to the museum costs that comes after it. */
const FAR = 60;

/** "A museum after the park": on the day of that, near it, and the one for which the least changes. */
function besideStop(
  work: Work,
  isWanted: (sight: Sight) => boolean,
  { entry, at }: Found,
  beside: When['beside'],
): Outcome | null {
  const { plan } = work;
  const spot = entry.stop && spotOf(entry.stop);
  const city = cityOfDay(plan.days[at]!);
  const [best] = (city ? freeIn(city, work, isWanted) : [])
    .flatMap((place) => {
      const put = putPlace(work, { key: `d:${place.id}`, name: place.name }, [at], { beside });
      const way = spot ? kilometres(spot, place) * FAR : 0;
      return 'plan' in put ? { put, cost: noticedOn(plan.days, put.plan.days) + way } : [];
    })
    .sort((one, next) => one.cost - next.cost);
  return best?.put ?? null;
}

const [AFTERNOON, EVENING] = [1020, 1200];
/** Who has a beer after the museum, or before dinner, wants no night out. */
function isByDay({ at, part, beside }: When): boolean {
  const what = beside?.what;
  const isMeal = typeof what === 'object' && 'meal' in what;
  const isAfterDinner = isMeal && what.meal === 'dinner' && beside?.side === 'after';
  return at !== undefined ? at < EVENING : beside ? !isAfterDinner : part === 'afternoon';
}

const isAtNoon = ({ at = EVENING, part, beside }: When): boolean =>
  part === 'forenoon' ||
  part === 'afternoon' ||
  at < AFTERNOON ||
  JSON.stringify(beside?.what) === '{"meal":"lunch"}';

/** "A boat trip on the first day", or "in the evening", when the only one that there is stands elsewhere: that moves. */
function onlyOne(work: Work, kind: string, days: Days, when: When): Outcome | null {
  // A bookshop on another day is no time for shopping.
  if (kind === 'shopping') return null;
  const [one, ...more] = foundOn(work.plan, { kind }, null);
  const stop = one?.entry.stop;
  if (!stop || more.length) return null;
  const isThere = !days || days.includes(one.at);
  if (isThere && !Object.keys(when).length) return null;
  const place = { key: stop.stop_key ?? '', name: stop.name ?? '' };
  const moved = putPlace(work, place, isThere ? [one.at] : days, when);
  return 'plan' in moved ? moved : null;
}

/** The best of a kind in town. */
const inTown = (work: Work, kind: string, days: Days, when: When, near: Position | null) =>
  bestOfKind(work, kind, (now, suits) => {
    const isWanted = (sight: Sight) => suits(sight) && (!near || kilometres(sight, near) <= NEAR);
    return putSuiting(now, kind, isWanted, days, when);
  });

/** A drink round the corner; nobody crosses the town for it, unless for "a beer garden". */
function putDrink(
  work: Work,
  days: Days,
  when: When,
  near: Position | null,
): Extract<Outcome, { plan: unknown }> | null {
  const isRound =
    !!work.sweets?.length || !!work.isLiked || isByDay(when) || (!!near && !when.part);
  const isOnce = !!days && isTown(work, days);
  const drink = isRound ? putTreat(work, 'bar', days, when, { near, isOnce }) : null;
  return drink && 'plan' in drink ? drink : null;
}

/** "Cocktails on a roof": some towns have a bar for that. */
function putHigh(work: Work, days: Days, when: When, near: Position | null): Outcome | null {
  const isHigh = (place: Restaurant) => serving('bar')(place) && serves(place, 'rooftop');
  const isKnown = daysAt(onDays(work, days)).some((at) => {
    const city = cityOfDay(work.plan.days[at]!);
    return !!city && restaurantsOf(city).some(isHigh);
  });
  const then = Object.keys(when).length ? when : ({ part: 'evening' } as const);
  return isKnown ? putTreat({ ...work, sweets: ['rooftop'] }, 'bar', days, then, { near }) : null;
}

export const afterDinner: When = { beside: { what: { meal: 'dinner' }, side: 'after' } };

/** Something of a kind, which isn't in the plan yet: on each day that is named, or on the first that has room. */
export function putKind(
  work: Work,
  kind: string,
  days: Days,
  when: When = {},
  near: Position | null = null,
): Outcome {
  if (isTreat(kind))
    return putTreat(work, kind, days, when, { near, isOnce: !!days && isTown(work, days) });
  // Nobody dances before dinner.
  const isLate = kind === 'club' && when.at === undefined && !when.beside;
  const late = isLate ? putKind(work, kind, days, afterDinner, near) : null;
  if (late && 'plan' in late) return late;
  const drink = kind === 'bar' ? putDrink(work, days, when, near) : null;
  if (drink) return drink;
  // A beer garden is no night out, and neither is a vermouth before lunch.
  if (kind === 'bar' && (work.sweets?.some(isForMeals) || isAtNoon(when)))
    return refusedFor(work, 'no_such_table');
  const high = kind === 'rooftop' ? putHigh(work, days, when, near) : null;
  if (high && 'plan' in high) return high;
  const put = inTown(work, kind, days, when, near);
  if ('plan' in put || near) return put;
  // Who asks for paintings or football doesn't go to see trains or boxers.
  const like = /^(?:art|football|club)$/.test(kind) ? undefined : orElse(kind);
  const other = () => {
    const found = like && inTown(work, like, days, when, near);
    return found && 'plan' in found ? found : null;
  };
  const [own] = foundOn(work.plan, { kind }, days);
  return (
    onlyOne(work, kind, days, when) ??
    onFullDay(work, kind, days, when) ??
    outOfTown(work, kind, days, when) ??
    // Where there is no castle, a palace may do.
    other() ??
    (isOneEnough(kind) && own?.entry.stop
      ? refusedFor(work, 'stands_on', { place: own.entry.stop.name ?? '', day: own.at + 1 })
      : put)
  );
}

function putSuiting(
  work: Work,
  kind: string,
  isWanted: (sight: Sight) => boolean,
  days: Days,
  when: When,
): Outcome {
  const { at, part, sun, beside } = when;
  const [other] = beside ? foundOn(work.plan, beside.what, days) : [];
  const own = onDays(work, days);
  const none = nothingMore(own, isWanted);
  const options = {
    isNight: NIGHTLY.includes(kind),
    begins: part && hours[part],
    isAny: ANY.includes(kind),
  };
  const isOne = !days || isTown(work, days);
  const meal = beside && newOn(work, null, { beside });
  // A bar comes after all of its day anyway.
  if (other && !meal && options.isNight) return putSuiting(work, kind, isWanted, [other.at], {});
  if (other && !meal) return besideStop(work, isWanted, other, beside) ?? refusedFor(work, none);
  if (isOne && at === undefined && !sun)
    return onBestDay(
      own,
      (day) => {
        if (!meal) return richerDay(own, day, isWanted, options);
        const placed = sightThen(own, day, isWanted, meal);
        return placed && { day: placed, cost: noticed(entriesOf(day), entriesOf(placed)) };
      },
      none,
    );
  return onEachDay(
    own,
    (day, on, now) => {
      const light = sun && sunHours(now.plan, on, sun, now.telling.month);
      const then = at ?? light?.[0] ?? meal;
      // Who has a drink before dinner makes no night of it.
      const minutes = kind === 'bar' && beside?.side === 'before' ? A_DRINK : undefined;
      if (then) return sightThen(now, day, isWanted, then, minutes);
      const { begins } = options;
      return (
        withSight(now, day, isWanted, options) ??
        (begins ? sightThen(now, day, isWanted, begins) : null)
      );
    },
    none,
    isOne,
  );
}
