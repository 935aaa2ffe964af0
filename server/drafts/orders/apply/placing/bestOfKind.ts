import { dayTripsOf, sightsOf } from '../../../../planner/guide/places';
import type { Sight } from '../../../../planner/guide/places.types';
import { cityOfDay, daysAt, isInPlan, stillWanted, type Outcome, type Work } from '../../../plan';
import type { Days, When } from '../../order';
import { choicesOf, isOfKind, suitsKind } from '../suits';
import { onDays } from '../working';
import { putPlace } from './putPlace';

/** The best of a kind that can be had: what plans are made of comes before what is only asked for. */
export function bestOfKind(
  work: Work,
  kind: string,
  put: (work: Work, isWanted: (sight: Sight) => boolean) => Outcome,
): Outcome {
  let outcome: Outcome | null = null;
  // Few plans have what children like best.
  const widths = kind === 'family' ? [true] : [false, true];
  for (const price of work.prices ?? [undefined])
    for (const suits of choicesOf(kind))
      for (const isWide of widths) {
        const prices = price === undefined ? undefined : [price];
        outcome = put({ ...work, isWide, prices }, suits);
        if ('plan' in outcome) return outcome;
      }
  return outcome!;
}

/** So many are tried. */
const MOST = 3;

/** "A zoo on Friday": who names the day has it there, however full that is. */
export function onFullDay(work: Work, kind: string, days: Days, when: When): Outcome | null {
  const [at, ...more] = days ?? [];
  const city = at === undefined ? null : cityOfDay(work.plan.days[at]!);
  // A street of clubs is there for the night.
  const isTimed = kind !== 'club' && Object.keys(when).some((one) => !/^(?:part|sun)$/.test(one));
  if (!city || more.length || isTimed || kind === 'stop') return null;
  const all = sightsOf(city).filter((one) => isOfKind(kind)(one) && !isInPlan(work.plan, one.id));
  const isOpen = !Object.keys(when).length;
  for (const { id, name } of stillWanted(all, work.plan).slice(0, MOST)) {
    const put = putPlace(work, { key: `d:${id}`, name }, days, isOpen ? undefined : when);
    if ('plan' in put) return put;
  }
  return null;
}

/** So many minutes people travel for a beach. */
const FARTHEST = 90;

/** "Some time by the sea", in a town that has none: the nearest place of the kind that one goes to for a day. */
export function outOfTown(work: Work, kind: string, days: Days, when?: When): Outcome | null {
  // Nobody leaves town for a swim before dinner.
  if (when?.beside || when?.at !== undefined) return null;
  const own = onDays(work, days);
  const cities = [...new Set(daysAt(own).map((at) => cityOfDay(work.plan.days[at]!)))];
  const known = cities.flatMap((city) => (city ? sightsOf(city) : []));
  if (known.some(suitsKind(kind))) return null;
  const trips = cities
    .flatMap((city) => (city ? dayTripsOf(city) : []))
    .filter((trip) => isOfKind(kind)(trip) && trip.travel_minutes <= FARTHEST)
    .filter(({ id }) => !isInPlan(work.plan, id))
    // "A day trip" is for the best there is, and not for the nearest.
    .sort((one, other) => (kind === 'outing' ? 0 : one.travel_minutes - other.travel_minutes));
  for (const { id, name } of trips) {
    const put = putPlace(work, { key: `d:${id}`, name }, days, when);
    if ('plan' in put) return put;
  }
  return null;
}
