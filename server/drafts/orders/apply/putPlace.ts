import { hours } from '../../doing/inPart';
import { isOn, movePlace } from '../../doing/movePlace';
import { newThen } from '../../doing/newThen';
import { addPlace } from '../../hours/addPlace';
import { isBehind } from '../../hours/behind';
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
import type { Days, Place, When } from '../order';
import { guidePlace, isVisited, standingOf } from './found';
import { setTime, sunHours } from './setTime';
import { firstOf, onDays, refusedFor } from './working';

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
  const timed = setTime({ ...work, plan: put.plan }, meant, when);
  const isSo = 'refused' in timed && timed.refused === work.words.say('nothing_changed', {});
  return isSo ? put : timed;
}

/** A place that isn't in the plan yet. */
function addNew(work: Work, place: Place, days: Days, when?: When): Outcome {
  const found = guidePlace(place);
  if (!found) return refusedFor(work, 'unknown_stop');
  const { part, sun, beside } = when ?? {};
  const meal =
    beside && typeof beside.what === 'object' && 'meal' in beside.what && beside.what.meal;
  const addOn = (at: number | null): Outcome => {
    const own = { ...(at === null ? work : onDays(work, [at])), at };
    const then =
      beside && meal
        ? { side: beside.side, meal }
        : part
          ? hours[part]
          : sun && at !== null && sunHours(work.plan, at, sun, work.telling.month);
    const put = (then && newThen(found, then)(own)) || addPlace(own, found);
    return then ? put : thenAt(work, place, at, when, put);
  };
  if (days?.length === 1) return addOn(days[0]!);
  if (!when && !days) return addOn(null);
  const there = daysAt(onDays(work, days));
  const near = there.filter((at) =>
    cityOfDay(work.plan.days[at]!)?.sights.some(({ id }) => id === found.place.id),
  );
  const tried = near.length ? near : there;
  return firstOf([...(days || sun ? [] : [null]), ...tried].map((at) => () => addOn(at)));
}

/** Nobody calls it early from then on. */
const EARLY = 600;

/**
 * When its own day has no such hour, another one of its town may: who arrives at eleven is nowhere before the
 * crowds, and nobody sees the sun rise on the way there.
 */
function onAnyDay(work: Work, meant: Standing, place: Place, when: When): Outcome {
  const here = setTime(work, meant, when);
  const { plan, words } = work;
  const isThen = ({ days }: Plan, at: number) => {
    const own = entriesOf(days[at]!).find(({ stop }) => stop?.stop_key === meant.stop.stop_key);
    return when.edge !== 'first' || (own?.from ?? 0) <= EARLY;
  };
  const isSame = 'refused' in here && here.refused === words.say('nothing_changed', {});
  const isHere = 'plan' in here || isSame;
  if (!when.sun && when.edge !== 'first') return here;
  if (isHere && isThen('plan' in here ? here.plan : plan, meant.at)) return here;
  const own = plan.days[meant.at]!;
  const others = daysAt(work).filter(
    (at) => at !== meant.at && isSameTown(plan.days[at]!, own) && !isJourney(plan.days[at]!),
  );
  for (const at of others) {
    const moved = thenAt(work, place, at, when, movePlace(work, meant, at));
    if ('plan' in moved && isThen(moved.plan, at)) return moved;
  }
  return here;
}

/** A place on a day, at a time, or both: it is added, or moved there. */
export function putPlace(work: Work, place: Place, days: Days, when?: When): Outcome {
  const { plan, telling } = work;
  const meant = standingOf(plan, place, days);
  if (isVisited(plan, place)) return refusedFor(work, 'place_behind', { place: place.name });
  if (!meant) return addNew(work, place, days, when);
  if (isBehind(meant, plan, telling))
    return refusedFor(work, 'place_behind', { place: place.name });
  if (!days || days.includes(meant.at)) {
    if (when) return days ? setTime(work, meant, when) : onAnyDay(work, meant, place, when);
    return days ? refusedFor(work, 'nothing_changed') : isOn(work, meant);
  }
  return firstOf(days.map((at) => () => thenAt(work, place, at, when, movePlace(work, meant, at))));
}
