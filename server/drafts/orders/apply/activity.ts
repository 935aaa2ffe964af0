import { entriesOf, lasting, type DayEntry } from '../../../trips/hours/dayEntries';
import { entryFor } from '../../../trips/hours/stopEntries';
import { customPlace } from '../../../trips/stops/customPlace';
import type { StoredDay } from '../../../trips/trips';
import { withEntries } from '../../hours/fitting';
import { inTownAt, leavesTownAt } from '../../hours/laterTrain';
import type { Plan, Work } from '../../plan';
import type { Order } from '../order';
import { freeBy } from './together/askedHours';

type Free = Extract<Order, { do: 'free' }>;

/** A class takes so long, and so long one is on the way there. */
const [LENGTH, WAY, QUARTER] = [120, 20, 15];
/** What there is to eat in an evening out. */
const SUPPER = 1140;

/** What a day has of an order for a class or a tour. */
export const activityOn = (day: StoredDay, { activity }: Free): DayEntry | undefined =>
  entriesOf(day).find(({ stop }) => stop?.stop_kind === 'custom' && stop.name === activity);

/** "A cooking class", which the guide doesn't have: it stands in the hours that are free for it, as they have called it. */
export function withActivity(order: Free, { plan, telling, newRow }: Work, at: number): Plan {
  const day = plan.days[at]!;
  const over = entriesOf(day).flatMap(({ to }) => to ?? []);
  // "Camels after the pyramids", when nothing else follows that day
  const [from = order.after ? Math.max(...over) : undefined] = freeBy(order, plan, at) ?? [];
  if (from === undefined || activityOn(day, order)) return plan;
  const there = leavesTownAt(day) === null ? from : Math.max(from, inTownAt(day));
  const soon = Math.ceil((there + WAY) / QUARTER) * QUARTER;
  const begins = order.from ?? (order.part === 'evening' ? Math.max(SUPPER, soon) : soon);
  // "Back at five" says how long they are there.
  const lasts = order.from !== undefined && order.to ? order.to - order.from : LENGTH;
  const name = order.activity!;
  const stop = { ...customPlace(newRow()), name, en_name: name, trip_day_destination_id: newRow() };
  const entries = entriesOf(day);
  const next = entries.findIndex((one) => one.from !== null && one.from >= begins);
  const own = lasting(entryFor(stop, begins)!, lasts);
  const all = entries.toSpliced(next < 0 ? entries.length : next, 0, own);
  return { ...plan, days: plan.days.with(at, withEntries(day, all, telling)) };
}
