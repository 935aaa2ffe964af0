import type { FoundPlace } from '../../../../planner/reading/ownPlan/ownPlan.types';
import { newThen } from '../../../doing/newThen';
import { addPlace } from '../../../hours/addPlace';
import { askedOn, notFull } from '../../../hours/askedHours';
import { fullness } from '../../../hours/roomFor';
import { daysAt, type Outcome, type Work } from '../../../plan';
import type { Days, Place, When } from '../../order';
import { daysNear, onBestOf } from './bestDay';
import { guidePlace } from '../found';
import { newOn, thenAt } from './timeThere';
import { firstOf, onDays, refusedFor } from '../working';

/** Who has asked for a day that begins later than this isn't off to another town by then. */
const UP = 540;

/** The work without the days that are too full for something new, or begin too late for it, if there are others where that is. */
function sparingFull(work: Work, found: FoundPlace): Work {
  const known = daysNear(work, found);
  const near = known.length ? known : daysAt(work);
  const isUp = (at: number) =>
    found.type !== 'day_trip' || (askedOn(work.plan.days[at]!).begins ?? UP) <= UP;
  const calm = notFull(work.plan.days, near).filter(isUp);
  const full = near.filter((at) => !calm.includes(at));
  return calm.length ? { ...work, kept: [...(work.kept ?? []), ...full] } : work;
}

/** A place that isn't in the plan yet. */
export function addNew(given: Work, place: Place, days: Days, when?: When): Outcome {
  const found = guidePlace(place);
  if (!found) return refusedFor(given, 'unknown_stop');
  const work = days ? given : sparingFull(given, found);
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
  const near = daysNear(onDays(work, days), found);
  const tried = near.length ? near : there;
  // Where no day has a gap for it, one may still have the time.
  if (!when && !days) {
    const fullOn = (at: number) => fullness(work.plan.days[at]!);
    const byTime = near.sort((one, other) => fullOn(one) - fullOn(other));
    return firstOf([null, ...byTime].map((at) => () => addOn(at)));
  }
  if (days || when?.sun) return onBestOf(work, tried, addOn);
  return firstOf([null, ...tried].map((at) => () => addOn(at)));
}
