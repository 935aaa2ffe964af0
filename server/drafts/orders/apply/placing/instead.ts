import { windowsOn } from '../../../../planner/guide/openHours';
import { sightsOf } from '../../../../planner/guide/places';
import { isForTreats, isTreat } from '../../../../planner/guide/treats';
import { mealAt } from '../../../../planner/days/chooseMeals';
import type { TripStop } from '../../../../../src/records/trip';
import type { Restaurant, Sight } from '../../../../planner/guide/places.types';
import type { FoundPlace } from '../../../../planner/reading/ownPlan/ownPlan.types';
import { frameIn, knownPlace } from '../../../../trips/hours/stopEntries';
import { withoutMeal } from '../../../doing/freeHours';
import { nothingMore, withSight } from '../../../doing/moreOf';
import { movePlace, withoutStop } from '../../../doing/movePlace';
import { sitAt } from '../../../doing/sitAt';
import { hoursOf, takeItsPlace } from '../../../doing/takeItsPlace';
import { isBehind } from '../../../hours/behind';
import { mealOf } from '../../../hours/mealOf';
import { withTableFor } from '../../../hours/mealTables';
import { cityOfDay, isInPlan, type Outcome, type Standing, type Work } from '../../../plan';
import type { Days, Meal, Place, What, When } from '../../order';
import { kindsOf } from '../../kindsOf';
import { foundOn, guidePlace, standingOf, type Found } from '../found';
import { isThen } from '../isPut';
import { isOfKind } from '../suits';
import { bestOfKind, outOfTown } from './bestOfKind';
import { eatAt } from '../eating/eatAt';
import { putKind } from './putKind';
import { putPlace } from './putPlace';
import { firstOf, refusedFor } from '../working';

/** What shall make room: on the days that are named, or wherever the only one stands. */
function oldIn(work: Work, what: What, days: Days): Found | Outcome {
  const here = foundOn(work.plan, what, days);
  const [one, more] = here.length ? here : foundOn(work.plan, what, null);
  if (!one && typeof what === 'object' && 'place' in what)
    return refusedFor(work, 'not_in_plan', { place: what.place.name });
  return one && !more ? one : refusedFor(work, 'which_stop');
}

const isTable = (found: FoundPlace | null): found is FoundPlace =>
  found?.type === 'restaurant' || (found?.type === 'sight' && !!mealAt(found.place));

/** The plan without what shall make room, to put something else on its day. */
function withoutOld(work: Work, old: Standing): Work {
  const { plan } = work;
  const gone = [...(plan.gone ?? []), old.stop.stop_key ?? ''];
  return { ...work, at: old.at, plan: { ...plan, days: withoutStop(plan, old, work), gone } };
}

const [NOON, EVENING] = [720, 960];
/** So much longer something else may take. */
const LONGER = 30;
/** At which meal one eats in a restaurant that takes the place of a visit; undefined for a coffee. */
function mealFor(table: Restaurant, old: Standing, { plan, telling }: Work): Meal | undefined {
  if (isForTreats(table)) return undefined;
  const { date } = plan.days[old.at]!.record;
  const [opens = 0] = windowsOn(table, frameIn(date, telling.month))[0] ?? [];
  const [from = 0] = hoursOf(plan, old) ?? [];
  return Math.max(opens, from) < EVENING ? 'lunch' : 'dinner';
}

function placeInstead(work: Work, place: Place, old: Standing, days: Days, when?: When): Outcome {
  const left = withoutOld(work, old);
  // "The garden on Tuesday instead of the museum", which is on Friday
  if (days && !days.includes(old.at)) return putPlace(left, place, days, when);
  const own = standingOf(work.plan, place);
  if (own) return own.at === old.at ? { plan: left.plan } : movePlace(left, own, old.at);
  const next = guidePlace(place);
  // "Some fado instead of the walk": one has dinner there.
  if (next?.type === 'restaurant')
    return (
      eatAt(left, place, [old.at], when, mealFor(next.place, old, work)) ??
      putPlace(left, place, [old.at], when)
    );
  return next ? takeItsPlace(work, old, next, !!days) : refusedFor(work, 'unknown_stop');
}

/** Who leaves out a museum for "something else", or for the children's sake, wants no other one. */
function isOtherThan({ name, stop_key: key }: TripStop, kind: string) {
  const found = guidePlace({ key: key ?? '', name: name ?? '' });
  const isAny = kind === 'stop' || kind === 'family';
  const old = isAny && found && 'kind' in found.place ? kindsOf(name ?? '', found.place.kind) : [];
  return (sight: Sight) => !kindsOf(sight.name, sight.kind).some((one) => old.includes(one));
}

/** Who gives up the Louvre for a smaller museum, or just another one, wants paintings all the same. */
function isForArt({ stop }: Standing, kind: string): boolean {
  const found = knownPlace(stop);
  return kind === 'museum' && found?.type === 'sight' && isOfKind('art')(found.place);
}

function kindInstead(work: Work, kind: string, old: Standing, days: Days, when?: When): Outcome {
  const art = isForArt(old, kind) ? kindInstead(work, 'art', old, days, when) : null;
  if (art && 'plan' in art) return art;
  const left = withoutOld(work, old);
  const { at, stop } = old;
  if (when || (days && !days.includes(at))) return putKind(left, kind, days ?? [at], when);
  // A coffee is had about when the museum was.
  const hours = hoursOf(work.plan, old);
  const isByDay = kind === 'bar' && !!hours && hours[0] < EVENING;
  if (isTreat(kind) || isByDay)
    return firstOf(
      [hours && { at: hours[0] }, undefined].map((one) => () => putKind(left, kind, [at], one)),
    );
  const isNight = knownPlace(stop)?.type === 'sight' && kind === 'bar';
  const isOther = isOtherThan(stop, kind);
  // "Something else" is there in its time: it moves no lunch, and is no show in the evening.
  const isThen = ({ minutes, best }: Sight) =>
    kind !== 'stop' ||
    !hours ||
    (minutes <= hours[1] - hours[0] + LONGER && (best !== 'evening' || hours[1] > EVENING));
  const put = bestOfKind(left, kind, (now, suits) => {
    const { plan, words } = now;
    const isWanted = (sight: Sight) => isOther(sight) && suits(sight) && isThen(sight);
    const day = withSight(now, plan.days[at]!, isWanted, { isNight, instead: hours });
    if (day) return { plan: { ...plan, days: plan.days.with(at, day) } };
    const none = words.say(nothingMore(now, isWanted), {});
    return { refused: `${none} ${words.say('left_so', { places: stop.name ?? '' })}` };
  });
  const [from = 0] = hours ?? [];
  const then: When | undefined = from < NOON ? undefined : { part: 'afternoon' };
  if ('plan' in put) return put;
  // "The zoo instead of the gallery": its hour has no room for that, and its day or another one may.
  const city = cityOfDay(work.plan.days[at]!);
  const isNew = (sight: Sight) => isOfKind(kind)(sight) && !isInPlan(work.plan, sight.id);
  const isNamed = !/^(?:stop|family)$/.test(kind) && !!city && sightsOf(city).some(isNew);
  const elsewhere = isNamed
    ? firstOf([[at], null].map((on) => () => putKind(left, kind, on)))
    : put;
  return outOfTown(left, kind, [at], then) ?? ('plan' in elsewhere ? elsewhere : put);
}

/** Another table for a meal, or a meal where a visit was. */
function tableInstead(work: Work, { entry, at }: Found): Outcome {
  const { plan } = work;
  const fed = withTableFor(work, plan.days[at]!, entry);
  return fed
    ? { plan: { ...plan, days: plan.days.with(at, fed) } }
    : refusedFor(work, 'nothing_fits');
}

/** "A garden instead of the museum": on its day, and in the room that it leaves, unless its hour is said. */
export function putInstead(work: Work, what: What, old: What, days: Days, when?: When): Outcome {
  const { plan, telling } = work;
  const isGone = typeof old === 'object' && 'place' in old && !!plan.gone?.includes(old.place.key);
  // "Drop the museum on Monday and make it a garden"
  if (isGone && days && typeof what === 'object' && 'kind' in what)
    return putKind(work, what.kind, days);
  const found = oldIn(work, old, days);
  if (!('entry' in found)) return found;
  if (what === 'tables' || (typeof what === 'object' && 'meal' in what))
    return tableInstead(work, found);
  const { entry, at } = found;
  const { stop } = entry;
  const isOver = !!stop && isBehind({ stop, at }, plan, telling);
  const table = typeof what === 'object' && 'place' in what ? guidePlace(what.place) : null;
  const meal = mealOf(entry);
  const isSeen = !!stop && knownPlace(stop)?.type === 'sight';
  if (isTable(table) && meal && !isOver) {
    const gone = [...(plan.gone ?? []), ...(stop?.stop_key ? [stop.stop_key] : [])];
    return sitAt({ ...work, plan: { ...plan, gone } }, table, at, meal);
  }
  // "Tea instead of lunch", and not instead of the market where they have that
  if (meal && !isSeen && typeof what === 'object' && 'kind' in what && isTreat(what.kind)) {
    const left = withoutMeal(work, at, meal);
    const then = { at: entry.from! };
    return 'plan' in left ? putKind({ ...work, plan: left.plan }, what.kind, [at], then) : left;
  }
  if (!stop || what === 'all') return refusedFor(work, 'which_stop');
  if (isOver) return refusedFor(work, 'place_behind', { place: stop.name ?? '' });
  if ('place' in what) return placeInstead(work, what.place, { stop, at }, days, when);
  // "Something indoors instead of that viewpoint before lunch": that is when it stands.
  const isAsOld = !!when?.beside && isThen(entry, at, { when, days }, plan, telling.month);
  return kindInstead(work, what.kind, { stop, at }, days, isAsOld ? undefined : when);
}
