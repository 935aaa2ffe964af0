/*
 * Serves single days of planned and of shared trips, and lets travellers choose how to get around
 * on a day. Both reading routes look the day up together with its trip and answer with the same
 * "not found" whether it is missing, of the other kind or not open to the caller.
 */
import { Hono } from 'hono';
import type { TravelMode } from '../../src/records/trip';
import type { Call, ServerEnv } from '../core/backend';
import { idParam, jsonBody, textField } from '../core/caller';
import { notFound, Refusal } from '../core/refusal';
import { modeIcons } from '../planner/days/plannedDay';
import { dayFor } from './dayFor';
import { withAlerts } from './day/dayHours';
import { publicDay } from './publicTrip';
import { ownDay } from './stops/stopRoutes';
import { tripsOf, type StoredDay, type StoredTrip } from './trips';

export const dayRoutes = new Hono<ServerEnv>();

function dayAndTrip(call: Call, kind: StoredTrip['kind']) {
  const trips = tripsOf(call.get('backend'));
  const day = trips.day(idParam(call, 'dayId'));
  const trip = day && trips.get(day.tripId);
  // A missing day leaves trip undefined, which fails this comparison too, so day is certain to
  // exist below.
  if (trip?.kind !== kind) throw notFound('Day');
  return {
    day: dayFor(call, withAlerts(call.get('backend'), day!)),
    trip,
    isOwner: trip.owner === call.get('account')?.id,
  };
}

dayRoutes.get('/day_itineraries/:dayId', (call) => {
  const { day, trip, isOwner } = dayAndTrip(call, 'trip');
  // A trip without an owner can be read by anyone.
  if (trip.owner !== null && !isOwner) throw notFound('Day');
  return call.json(day);
});

/** Days of a shared trip are open to everyone who has found the trip. */
dayRoutes.get('/user_day_itineraries/:dayId', (call) => {
  const { day, trip, isOwner } = dayAndTrip(call, 'user_trip');
  if (isOwner) return call.json(day);
  if (!trip.shareToken) throw notFound('Day');
  return call.json(publicDay(day));
});

/** A day whose traveller has chosen how to get around still knows what the planner meant. */
type ChosenDay = StoredDay['record'] & { planned_transportation_mode?: TravelMode };

dayRoutes.patch('/user_day_itineraries/:dayId/update_transportation_mode', async (call) => {
  const wanted = textField(await jsonBody(call), 'transportation_mode');
  const isAuto = wanted === 'auto';
  // Object.hasOwn leaves out inherited names, so "toString" is refused like any unknown mode.
  if (!isAuto && !Object.hasOwn(modeIcons, wanted))
    throw new Refusal(422, 'This way to get around is not known');
  const { database } = call.get('backend');
  // The day is read and written within one transaction, so no other change comes between.
  return database.together(() => {
    const trips = tripsOf(call.get('backend'));
    const day = ownDay(call);
    const record: ChosenDay = day.record;
    // The first choice keeps the planner's mode, later ones leave it alone. If walking was planned
    // and another mode chosen, "auto" still leads back to walking.
    const planned = (record.planned_transportation_mode ??
      record.transportation_mode ??
      'walking') as TravelMode;
    const mode = isAuto ? planned : (wanted as TravelMode);
    const answer = {
      transportation_mode: mode,
      transportation_mode_icon: modeIcons[mode],
      transportation_mode_locked: !isAuto,
    };
    const changed: ChosenDay = { ...record, ...answer, planned_transportation_mode: planned };
    trips.putDay({ ...day, record: changed });
    trips.put(trips.get(day.tripId)!);
    return call.json(answer);
  });
});
