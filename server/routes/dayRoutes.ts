/*
 * Serves single days of two kinds of trip, each under its own path. dayAndTrip finds the day and
 * its trip, and the routes then decide who may read it; a refusal is the same 404 as for an
 * unknown day.
 */
import { Hono } from 'hono';
import type { Call, ServerEnv } from '../backend';
import { idParam } from '../caller';
import { notFound } from '../refusal';
import type { StoredTrip } from '../store/trips';
import { publicDay } from '../trips/publicTrip';

export const dayRoutes = new Hono<ServerEnv>();

function dayAndTrip(call: Call, kind: StoredTrip['kind']) {
  const { trips } = call.get('backend');
  const day = trips.day(idParam(call, 'dayId'));
  const trip = day && trips.get(day.tripId);
  if (trip?.kind !== kind) throw notFound('Day');
  return { day: day!.record, trip, isOwner: trip.owner === call.get('account')?.id };
}

dayRoutes.get('/day_itineraries/:dayId', (call) => {
  const { day, trip, isOwner } = dayAndTrip(call, 'trip');
  // Trips without an owner are open to everyone, the others to their owner alone.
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
