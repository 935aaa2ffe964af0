import type { StoredDay } from '../../../trips/trips';
import { onEachDay } from '../../doing/eachDay';
import { isDone } from '../../doing/isDone';
import { isTreat } from '../../../planner/guide/treats';
import { withTable } from '../../doing/moreFood';
import { moveAll } from '../../doing/otherHour';
import { mealOf } from '../../hours/mealOf';
import { awayFrom, daysAt, type Outcome, type Work } from '../../plan';
import type { Days, Meal, Order, What } from '../order';
import { drop } from './drop';
import { foundOn, guidePlace } from './found';
import { putInstead } from './placing/instead';
import { putKind } from './placing/putKind';
import { eat } from './eating/eat';
import { eatNear, eatThere } from './eating/eatNear';
import { spotNear } from './eating/spotNear';
import { atOwnTable } from './eating/ownTable';
import { putMeal } from './eating/putMeal';
import { eatAt } from './eating/eatAt';
import { putSight } from './placing/sunsetElsewhere';
import { setTime } from './setTime';
import { daysOr, firstOf, inTurn, onDays, onEach, refusedFor } from './working';

type Put = Extract<Order, { do: 'put' }>;

/** "Pick a restaurant for lunch": where none is open then, one may be a little earlier or later. */
function seated(work: Work, meal: Meal, { days, when }: Put): Outcome {
  const put = putMeal(work, meal, days, when);
  const isFree =
    !when &&
    days?.length === 1 &&
    foundOn(work.plan, { meal }, days).some(({ entry }) => entry.is === 'meal');
  return 'refused' in put && isFree
    ? firstOf([() => eat({ do: 'eat', like: 'other', meal, days }, work), () => put])
    : put;
}

/** "Dinner in the Jordaan": at a table of that very quarter, if the guide has one. */
function eatInQuarter(work: Work, meal: Meal, { days, near, when }: Put): Outcome | null {
  const found = typeof near === 'object' && 'place' in near ? guidePlace(near.place) : null;
  if (found?.type !== 'area' || !days || when) return null;
  const like = found.place.name.toLowerCase();
  const eaten = eat({ do: 'eat', like, meal, days }, work);
  // No other day gives its table for that.
  const isStill = (day: StoredDay, at: number) => days.includes(at) || day === work.plan.days[at];
  if ('refused' in eaten) return isDone(eaten.refused, work.words) ? eaten : null;
  return eaten.plan.days.every(isStill) ? eaten : null;
}

function putOne(work: Work, what: What, order: Put): Outcome {
  const { days, when, near, house } = order;
  const { plan } = work;
  if (what === 'all') {
    const on = daysOr(work, days);
    if (when?.by === undefined) return refusedFor(work, 'which_stop');
    return on
      ? onEach(work, on, (now, at) => moveAll(now, at, when.by!))
      : refusedFor(work, 'which_day');
  }
  if (what === 'tables' && near) {
    const isEvening = when?.part === 'evening' || near === 'hotel';
    return eatNear(work, isEvening ? 'dinner' : 'lunch', near, days, when);
  }
  if (what === 'tables')
    return onEachDay(onDays(work, days), (day, _at, now) => withTable(now, day), 'nothing_fits');
  if ('place' in what) return putSight(work, what.place, days, when);
  if ('meal' in what && house !== undefined && days)
    return atOwnTable(work, what.meal, house, days[0]!, when);
  if ('meal' in what)
    return near
      ? (eatInQuarter(work, what.meal, order) ?? eatNear(work, what.meal, near, days, when))
      : seated(work, what.meal, order);
  const [own] = what.nth ? foundOn(work.plan, what, days) : [];
  if (own?.entry.stop && when) return setTime(work, { stop: own.entry.stop, at: own.at }, when);
  if (what.nth) return refusedFor(work, 'which_stop');
  const spot = near ? spotNear(work, near, days)(plan.days[days?.[0] ?? 0]!) : null;
  // "Ice cream near the Pantheon" is for the day on which they are there.
  const isTaken = isTreat(what.kind) || what.kind === 'bar';
  const [there] = near && near !== 'hotel' && isTaken ? foundOn(plan, near, days) : [];
  if (near && !spot) return refusedFor(work, 'which_stop');
  const putOn = (on: Days) => putKind(work, what.kind, on, when, spot);
  if (there || days || !spot || near === 'hotel') return putOn(there ? [there.at] : days);
  // Or for the one that brings them nearest to it.
  const farFrom = (at: number) => awayFrom(plan.days[at]!, spot);
  const [nearest] = daysAt(work).sort((one, other) => farFrom(one) - farFrom(other));
  return firstOf([() => putOn([nearest!]), () => putOn(null)]);
}

/** "Dinner at Botín" is one thing and not two. */
function mealThere(work: Work, { what, days, when }: Put): Outcome | null {
  const places = what.flatMap((one) =>
    typeof one === 'object' && 'place' in one ? one.place : [],
  );
  const meals = what.flatMap((one) => (typeof one === 'object' && 'meal' in one ? one.meal : []));
  const isOne = what.length === 2 && places[0] && meals[0];
  return isOne ? eatThere(work, meals[0]!, places[0]!, days, when) : null;
}

/** "Pandeli for dinner instead of lunch" is the same table at another meal. */
function atOtherMeal(work: Work, { what, instead = [], days, when }: Put): Outcome | null {
  const [next, old] = [what[0], instead[0]];
  if (instead.length > 1 || typeof next !== 'object' || !('place' in next)) return null;
  if (typeof old !== 'object' || !('meal' in old)) return null;
  const own = foundOn(work.plan, next, days).find(({ entry }) => mealOf(entry) === old.meal);
  const meal = old.meal === 'lunch' ? 'dinner' : 'lunch';
  return own ? eatAt(work, next.place, [own.at], when, meal) : null;
}

/** Something new, or something of the plan on another day or at another time. */
export function put(order: Put, work: Work): Outcome {
  const { what, instead = [], days, when } = order;
  const [old, ...others] = instead;
  if (!old)
    return (
      mealThere(work, order) ??
      inTurn(
        work,
        what.map((one) => (now) => putOne(now, one, order)),
      )
    );
  const moved = atOtherMeal(work, order);
  if (moved) return moved;
  const [next, ...more] = what;
  if (!next) return refusedFor(work, 'which_stop');
  const isNew = typeof next === 'object' && 'kind' in next;
  return inTurn(work, [
    ...(others.length ? [(now: Work) => drop({ do: 'drop', what: others, days }, now)] : []),
    (now) => putInstead(now, next, old, days, when),
    ...more.map((one) => (now: Work) => putOne(now, one, order)),
    ...(when && !isNew ? [(now: Work) => putOne(now, next, order)] : []),
  ]);
}
