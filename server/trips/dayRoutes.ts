import { Hono } from 'hono';
import type { Call, ServerEnv } from '../core/backend';
import { idParam } from '../core/caller';
import { notFound } from '../core/refusal';
import { withAlerts } from './hours/dayHours';
import { publicDay } from './publicTrip';
import { tripsOf, type StoredTrip } from './trips';

export const dayRoutes = new Hono<ServerEnv>();

function dayAndTrip(call: Call, kind: StoredTrip['kind']) {
  const trips = tripsOf(call.get('backend'));
  const day = trips.day(idParam(call, 'dayId'));
  const trip = day && trips.get(day.tripId);
  if (trip?.kind !== kind) throw notFound('Day');
  return {
    day: withAlerts(call.get('backend'), day!).record,
    trip,
    isOwner: trip.owner === call.get('account')?.id,
  };
}

dayRoutes.get('/day_itineraries/:dayId', (call) => {
  const { day, trip, isOwner } = dayAndTrip(call, 'trip');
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
