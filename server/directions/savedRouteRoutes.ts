import { Hono } from 'hono';
import type { Call, ServerEnv } from '../core/backend';
import { notFound } from '../core/refusal';
import { prepareMaps } from '../invented/land/prepareMaps';
import { tripsOf, type StoredTrip } from '../trips/trips';
import { routeSegmentsOf } from './directionRoutes';
import { dayStops, tripStops } from './routeStops';

export const savedRouteRoutes = new Hono<ServerEnv>();

function mayRead(call: Call, { kind, owner, shareToken }: StoredTrip): boolean {
  if (owner === call.get('account')?.id || (kind === 'trip' && owner === null)) return true;
  return !!shareToken && shareToken === call.req.query('share_token');
}

savedRouteRoutes.get('/direction_segments', async (call) => {
  const trips = tripsOf(call.get('backend'));
  const type = call.req.query('type') ?? '';
  const id = Number(call.req.query('id')) || 0;

  const day = type.endsWith('day_itinerary') ? trips.day(id) : null;
  const trip =
    type === 'public_trip'
      ? trips.byShareToken(call.req.query('share_token') ?? '')
      : trips.get(day ? day.tripId : id);
  if (!trip || !mayRead(call, trip)) throw notFound('Route');
  const stops = day
    ? dayStops(day)
    : tripStops(trips.days(trip.id).filter(({ record }) => !record.at_sea));
  await prepareMaps();
  return call.json({ segments: routeSegmentsOf(stops, 'driving') });
});
