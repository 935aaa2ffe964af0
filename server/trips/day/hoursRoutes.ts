/*
 * Routes by which travellers put a day's stops in an order that suits opening hours, see which
 * days could take a stop, and move or drop it. Each finds the day and stop of the caller first and
 * leaves the planning to dayHours. Moving and dropping may be repeated: a stop that is already
 * gone counts as done.
 */
import { Hono } from 'hono';
import type { Call, ServerEnv } from '../../core/backend';
import { jsonBody } from '../../core/caller';
import { once } from '../../core/once';
import { notFound, Refusal } from '../../core/refusal';
import { stopChangesOf } from '../stops/stopChanges';
import { byHand, ownDay, ownRow } from '../stops/stopRoutes';
import { daysFor, fitHours, moveStop } from './dayHours';

export const hoursRoutes = new Hono<ServerEnv>();

const DAY = '/user_day_itineraries/:dayId';
const STOP = `${DAY}/stops/:row{\\d+}`;

/** The stop, or null when an earlier try has taken it away and its answer was lost. */
function stopOf(call: Call) {
  const day = ownDay(call);
  const { row, stop } = ownRow(call, day);
  // A missing row is an error only if it was never removed from this day; otherwise callers get
  // null and skip their change.
  if (!stop && !stopChangesOf(call.get('backend')).wasRemoved(day.id, row)) throw notFound('Stop');
  return { day, row, stop: stop ?? null };
}

hoursRoutes.post(`${DAY}/fit_opening_hours`, once, (call) =>
  byHand(call, (day) => call.json({ reordered: fitHours(call.get('backend'), day) })),
);

hoursRoutes.get(`${STOP}/move_options`, (call) => {
  const { day, stop } = stopOf(call);
  const options = stop ? daysFor(call.get('backend'), day, stop) : [];
  // A new order can shorten the way, so a difference of -4 is sent as 0.
  return call.json({
    options: options.map(({ day: { id, record }, addedMinutes }) => ({
      day_id: id,
      day_index: record.day_index,
      date: record.date,
      added_minutes: Math.max(0, addedMinutes),
    })),
  });
});

hoursRoutes.post(`${STOP}/move`, async (call) => {
  // Read before byHand, so that finding and moving the stop run without a pause between them.
  const { to_day_id } = await jsonBody(call);
  return byHand(call, () => {
    const { day, stop } = stopOf(call);
    if (stop && !moveStop(call.get('backend'), day, stop, Number(to_day_id)))
      throw new Refusal(409, 'The stop does not fit that day');
    return call.json({ success: true });
  });
});

hoursRoutes.post(`${STOP}/drop`, (call) =>
  byHand(call, () => {
    const { day, row, stop } = stopOf(call);
    if (stop) stopChangesOf(call.get('backend')).remove(day, row);
    return call.json({ success: true });
  }),
);
