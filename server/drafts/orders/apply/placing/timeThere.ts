import { hours } from '../../../doing/inPart';
import { movePlace, withoutStop } from '../../../doing/movePlace';
import { withNewThen, type Then } from '../../../doing/newThen';
import { withEntries } from '../../../hours/fitting';
import { mealOf } from '../../../hours/mealOf';
import { setTo } from '../../../hours/whatStays';
import { cityOfDay, type Outcome, type Plan, type Standing, type Work } from '../../../plan';
import { entriesOf } from '../../../../trips/hours/dayEntries';
import type { Place, When } from '../../order';
import { standingOf } from '../found';
import { entryOf, setTime, sunHours } from '../setTime';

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
export function thenAt(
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
export function moveThere(
  work: Work,
  meant: Standing,
  place: Place,
  at: number,
  when?: When,
): Outcome {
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
