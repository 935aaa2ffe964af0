/*
 * Answers with the segments of a route, for one day or for a whole trip. The request's type
 * decides how the trip is found, mayRead decides whether the caller sees it, and stopsOf turns its
 * places into stops for routeSegmentsOf.
 */
import { Hono } from 'hono';
import type { Place } from '../../src/records/trip';
import type { Call, ServerEnv } from '../backend';
import { routeSegmentsOf, type RouteStop } from '../map/directionRoutes';
import { kilometres } from '../planner/distance';
import { notFound } from '../refusal';
import type { StoredDay, StoredTrip } from '../store/trips';

/** On a day by bus or car, people still walk this far. */
const WALK_KM = 1.5;

export const savedRouteRoutes = new Hono<ServerEnv>();

/**
 * The mode on a stop is for the leg to the next one, so the last has none. By bus, with 0.8 km
 * from A to B and 6 km from B to C, A gets 'walking' and B 'bus'. modeTo is asked before places
 * without coordinates are dropped, as its index counts all places.
 */
function stopsOf(places: Place[], modeTo: (index: number) => string): RouteStop[] {
  const stops = places
    .map(({ name, latitude, longitude }, index) => ({
      name,
      lat: Number(latitude ?? NaN),
      lng: Number(longitude ?? NaN),
      modeHere: modeTo(index),
    }))
    .filter(({ lat, lng }) => Number.isFinite(lat) && Number.isFinite(lng));
  return stops.map(({ name, lat, lng }, index) => {
    const next = stops[index + 1];
    const walks = next && kilometres({ lat, lng }, next) < WALK_KM;
    return { name, lat, lng, mode: walks ? 'walking' : next?.modeHere };
  });
}

const dayStops = ({ record }: StoredDay) =>
  stopsOf(record.destinations ?? [], () => record.transportation_mode ?? 'walking');

const tripStops = (days: StoredDay[]) =>
  stopsOf(
    days.map((day) => day.routePoint),
    (index) => days[index].routePoint.leg_transportation_mode ?? 'car',
  );

/**
 * Without an account the id is undefined, which doesn't equal an owner of null, so an ownerless
 * trip opens through its kind alone.
 */
function mayRead(call: Call, { kind, owner, shareToken }: StoredTrip): boolean {
  if (owner === call.get('account')?.id || (kind === 'trip' && owner === null)) return true;
  return !!shareToken && shareToken === call.req.query('share_token');
}

savedRouteRoutes.get('/direction_segments', (call) => {
  const { trips } = call.get('backend');
  const type = call.req.query('type') ?? '';
  const id = Number(call.req.query('id')) || 0;

  const day = type.endsWith('day_itinerary') ? trips.day(id) : null;
  const trip =
    type === 'public_trip'
      ? trips.byShareToken(call.req.query('share_token') ?? '')
      : trips.get(day ? day.tripId : id);
  // A trip that may not be read gets the same answer as one that doesn't exist.
  if (!trip || !mayRead(call, trip)) throw notFound('Route');
  const stops = day ? dayStops(day) : tripStops(trips.days(trip.id));
  return call.json({ segments: routeSegmentsOf(stops, 'driving') });
});
