/*
 * Turns an order that can't be carried out on a plan into a refusal with its reason, and for some
 * reasons adds help that points to where the change can be made; the plan itself is only read.
 */
import { nightIndex } from '../../trips/stops/dayEnds';
import { stopsOf } from '../dayPlace';
import type { Order } from '../order';
import { isOver } from '../plan';
import { refuse, type Refused, type Work } from './work';

const reasons = {
  towns: 'towns_fixed',
  length: 'length_fixed',
  travelers: 'travelers_elsewhere',
  hotel: 'nights_elsewhere',
  breakfast: 'no_breakfast',
  flights: 'no_flight',
} as const;

type Never = Extract<Order, { do: 'refuse' }>;

/** What nobody does to a plan here, and where it can be done. */
export function never({ why, days, beside }: Never, work: Work): Refused {
  const { plan, telling } = work;
  // Takes two airport stops on one day; a single one doesn't count, and with no such day the -1
  // leads to the plain reason below.
  const flight = plan.days.findIndex(
    (day) => stopsOf(day).filter((stop) => stop.is_airport).length > 1,
  );
  if (why === 'flights' && flight >= 0) return refuse(work, 'flight_between', { day: flight + 1 });
  const refused = refuse(work, reasons[why]);
  // What a trip that is planned can't become, another one can.
  if (why === 'towns' || why === 'length') return { ...refused, help: { kind: 'new_trip' } };
  if (why === 'travelers') return { ...refused, help: { kind: 'travelers' } };
  if (why !== 'hotel') return refused;
  const nights = [...plan.days.keys()].filter(
    (at) => nightIndex(plan.days[at].record) >= 0 && !isOver(plan.days[at], telling),
  );
  const [first = 0] = beside ?? days ?? [];
  // With nights on days 0, 1 and 3, a first day of 2 gives 3, and 5 falls back to the last, also
  // 3; without nights the refusal goes out with no help.
  const night = nights.find((at) => at >= first) ?? nights.at(-1);
  return night === undefined
    ? refused
    : { ...refused, help: { kind: 'stay', day_id: plan.days[night].id } };
}
