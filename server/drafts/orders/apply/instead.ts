import { isTreat } from '../../doing/coffee';
import { mealAt } from '../../../planner/days/chooseMeals';
import type { FoundPlace } from '../../../planner/reading/ownPlan/ownPlan.types';
import { knownPlace } from '../../../trips/hours/stopEntries';
import { nothingMore, withSight } from '../../doing/moreOf';
import { movePlace, withoutStop } from '../../doing/movePlace';
import { sitAt } from '../../doing/sitAt';
import { hoursOf, takeItsPlace } from '../../doing/takeItsPlace';
import { isBehind } from '../../hours/behind';
import { mealOf } from '../../hours/mealOf';
import { withTableFor } from '../../hours/mealTables';
import type { Outcome, Standing, Work } from '../../plan';
import type { Days, What, When } from '../order';
import { foundOn, guidePlace, isOfKind, suitsKind, standingOf, type Found } from './found';
import { putKind } from './putKind';
import { putPlace } from './putPlace';
import { refusedFor } from './working';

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

/** "A garden instead of the museum": on its day, and in the room that it leaves, unless its hour is said. */
export function putInstead(work: Work, what: What, old: What, days: Days, when?: When): Outcome {
  const isGone =
    typeof old === 'object' && 'place' in old && !!work.plan.gone?.includes(old.place.key);
  // "Drop the museum on Monday and make it a garden"
  if (isGone && days && typeof what === 'object' && 'kind' in what)
    return putKind(work, what.kind, days);
  const found = oldIn(work, old, days);
  if (!('entry' in found)) return found;
  const { plan, telling, words } = work;
  const { entry, at } = found;
  const { stop } = entry;
  if (what === 'tables' || (typeof what === 'object' && 'meal' in what)) {
    const fed = withTableFor(work, plan.days[at]!, entry);
    return fed
      ? { plan: { ...plan, days: plan.days.with(at, fed) } }
      : refusedFor(work, 'nothing_fits');
  }
  const table = typeof what === 'object' && 'place' in what ? guidePlace(what.place) : null;
  const meal = mealOf(entry);
  if (isTable(table) && meal && !(stop && isBehind({ stop, at }, plan, telling))) {
    const gone = [...(plan.gone ?? []), ...(stop?.stop_key ? [stop.stop_key] : [])];
    return sitAt({ ...work, plan: { ...plan, gone } }, table, at, meal);
  }
  if (!stop || what === 'all') return refusedFor(work, 'which_stop');
  const gone: Standing = { stop, at };
  if (isBehind(gone, plan, telling))
    return refusedFor(work, 'place_behind', { place: stop.name ?? '' });
  const daysLeft = withoutStop(plan, gone, work);
  const left = {
    ...work,
    at,
    plan: { ...plan, days: daysLeft, gone: [...(plan.gone ?? []), stop.stop_key ?? ''] },
  };
  // "The garden on Tuesday instead of the museum", which is on Friday
  if (days && !days.includes(at) && 'place' in what) return putPlace(left, what.place, days, when);
  if ('place' in what) {
    const own = standingOf(plan, what.place);
    if (own) return own.at === at ? { plan: left.plan } : movePlace(left, own, at);
    const next = guidePlace(what.place);
    return next ? takeItsPlace(work, gone, next, !!days) : refusedFor(work, 'unknown_stop');
  }
  if ('meal' in what) return refusedFor(work, 'which_stop');
  if (when || (days && !days.includes(at))) return putKind(left, what.kind, days ?? [at], when);
  // A coffee is had about when the museum was.
  const hours = hoursOf(plan, gone);
  if (isTreat(what.kind)) return putKind(left, what.kind, [at], hours && { at: hours[0] });
  const isWanted = suitsKind(what.kind);
  const isNight = knownPlace(stop)?.type === 'sight' && what.kind === 'bar';
  const options = { isNight, instead: hours };
  // A park comes before a palace that has a garden as well.
  const day =
    withSight(left, daysLeft[at]!, isOfKind(what.kind), options) ??
    withSight(left, daysLeft[at]!, isWanted, options);
  return day
    ? { plan: { ...left.plan, days: daysLeft.with(at, day) } }
    : {
        refused: [
          words.say(nothingMore({ ...left, at }, isWanted), {}),
          words.say('left_so', { places: stop.name ?? '' }),
        ].join(' '),
      };
}
