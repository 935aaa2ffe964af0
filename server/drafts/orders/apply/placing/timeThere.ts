import { hours as parts, inWayOf } from '../../../doing/freeHours';
import { hours } from '../../../doing/inPart';
import { isDone } from '../../../doing/isDone';
import { movePlace, withoutStop } from '../../../doing/movePlace';
import { withNewThen, type Then } from '../../../doing/newThen';
import { withEntries } from '../../../hours/fitting';
import { mealOf } from '../../../hours/mealOf';
import { rehome } from '../../../hours/rehome';
import { isDayTrip, setTo } from '../../../hours/whatStays';
import {
  cityOfDay,
  visitsOf,
  type Outcome,
  type Plan,
  type Standing,
  type Work,
} from '../../../plan';
import { entriesOf, rowOf } from '../../../../trips/hours/dayEntries';
import type { StoredDay } from '../../../../trips/trips';
import type { Place, When } from '../../order';
import { standingOf } from '../found';
import { entryOf, setTime } from '../setTime';
import { hoursAsked } from '../sunHours';

/**
 * A plan with a new stop, for which nothing has made room yet: it will have another time there. Only who is out of town
 * in the afternoon sees nothing else then.
 */
function withOthersAsTheyWere(work: Work, put: Plan, meant: Standing, { part }: When): Plan {
  const entry = entryOf(put, meant);
  const before = work.plan.days;
  const day = before[meant.at]!;
  if (entry?.from == null || mealOf(entry)) return put;
  const all = entriesOf(day);
  const away = part && isDayTrip(entry) ? inWayOf(all, parts[part]) : [];
  const others = all.filter((one) => !away.includes(one));
  const entries = [...others, entry].sort((one, other) => (one.from ?? 0) - (other.from ?? 0));
  const isFrom = (one: StoredDay) =>
    visitsOf(one).some((stop) => rowOf(stop) === rowOf(meant.stop));
  const days = put.days
    .map((now, at) => (isFrom(before[at]!) ? now : before[at]!))
    .with(meant.at, withEntries(day, entries, work.telling));
  return rehome({ ...work, plan: { ...put, days } }, away, meant.at, undefined, false);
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
  const plan = withOthersAsTheyWere(work, put.plan, meant, when);
  const timed = setTime({ ...work, plan }, meant, when);
  if ('plan' in timed || !isDone(timed.refused, work.words)) return timed;
  // It would be so, if the others hadn't made room.
  const again = setTime({ ...work, plan: put.plan }, meant, when);
  return 'plan' in again ? again : put;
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
  if (sun) return at === null ? null : hoursAsked(work.plan, at, when, work.telling.month, minutes);
  if (beside && typeof beside.what === 'object' && 'meal' in beside.what)
    return { side: beside.side, meal: beside.what.meal };
  return part ? hours[part] : null;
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
  // Who comes for the sunset, or in the evening, is there when it gets dark.
  const isLate = !!when?.sun || when?.part === 'evening';
  const own = isLate && entry ? setTo(entry, entry.from!) : entry;
  const day = then && withNewThen(work, plan.days[at]!, own!, then);
  return day
    ? { plan: { ...plan, days: withoutStop(plan, meant, work).with(at, day) } }
    : thenAt(work, place, at, when, movePlace(work, meant, at));
}
