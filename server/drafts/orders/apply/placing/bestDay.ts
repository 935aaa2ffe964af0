import type { TripStop } from '../../../../../src/records/trip';
import { cityOf } from '../../../../planner/guide/places';
import type { FoundPlace } from '../../../../planner/reading/ownPlan/ownPlan.types';
import { entriesOf } from '../../../../trips/hours/dayEntries';
import { notFull } from '../../../hours/askedHours';
import { mealOf } from '../../../hours/mealOf';
import { noticedOn } from '../../../hours/noticed';
import { fullness } from '../../../hours/roomFor';
import { cityOfDay, daysAt, type Outcome, type Plan, type Work } from '../../../plan';

/** The days in the town of a sight. */
export const daysNear = (work: Work, { type, place }: FoundPlace): number[] =>
  daysAt(work).filter(
    (at) => type === 'sight' && cityOfDay(work.plan.days[at]!) === cityOf(place.id),
  );

/** Whether travellers are on their way home in the evening of a day. */
export function isHomeBound({ plan: { days } }: Work, at: number): boolean {
  const day = days[at]!;
  const hasDinner = entriesOf(day).some((one) => mealOf(one) === 'dinner');
  return !!day.record.needs_departure_flight || (at > 0 && at === days.length - 1 && !hasDinner);
}

/** What a table costs that makes room for another one. */
const A_TABLE = 120;
const tablesIn = ({ days }: Plan) =>
  days.flatMap(entriesOf).filter(({ meal, stop }) => meal && stop).length;
/** Nobody minds a day that ends by then. */
const TEATIME = 1020;
const endOf = ({ days }: Plan, at: number) =>
  Math.max(TEATIME, ...entriesOf(days[at]!).flatMap(({ to }) => to ?? []));

/** "On another day", "on Monday or Tuesday": the one that changes the least, and is neither full nor longer for it. */
export function onBestOf(
  work: Work,
  days: number[],
  put: (at: number) => Outcome,
  asked?: TripStop,
) {
  const { plan } = work;
  const calm = notFull(plan.days, days);
  const ways = (calm.length ? calm : days).map((at) => ({ at, way: put(at) }));
  const [best] = ways
    .flatMap(({ at, way }) => {
      if ('refused' in way) return [];
      const longer = endOf(way.plan, at) - endOf(plan, at);
      const change = noticedOn(plan.days, way.plan.days, asked);
      // Where no other table has gone, there is one more than before.
      const tables = (tablesIn(plan) - tablesIn(way.plan)) * A_TABLE;
      const full = fullness(plan.days[at]!);
      return { way, cost: change + Math.max(0, longer) + full + tables };
    })
    .sort((one, other) => one.cost - other.cost);
  return best?.way ?? ways[0]!.way;
}
