import { withStopsInOrder } from '../../trips/day/writeDay';
import type { StoredDay } from '../../trips/trips';
import type { Order } from '../order';
import { isAtSea, visitsOf } from '../plan';
import { daysOf, refuse, withDay, type Outcome, type Work } from './work';

export const isAboard = ({ record }: StoredDay) => !!record.overnight_aboard;

/** A day of a cruise without a port: where nobody says which, the one with the least to see. */
export function sail({ days }: Pick<Order, 'days'>, work: Work): Outcome {
  const { plan, telling, words } = work;
  const visits = (at: number) => visitsOf(plan.days[at]);
  // The ship is slept on before and after it.
  const open = daysOf(work, days).filter((at) =>
    [plan.days[at - 1], plan.days[at]].every((day) => day && isAboard(day)),
  );
  const [at] = open
    .filter((one) => !isAtSea(plan.days[one]) && !visits(one).some(({ booking }) => booking))
    .sort((one, other) => visits(one).length - visits(other).length);
  if (at === undefined)
    return refuse(
      work,
      days?.some((one) => isAtSea(plan.days[one])) ? 'nothing_changed' : 'length_fixed',
    );
  const day = plan.days[at];
  const record = { ...day.record, at_sea: true };
  return {
    plan: withDay(plan, at, withStopsInOrder({ ...day, record }, [], telling)),
    told: [words.say('day_sails', { day: at + 1 })],
  };
}
