/*
 * Lets the app order a trip's street file, ask how far it is and download it. Each route first
 * makes sure that the caller may read the trip, and a file is only as readable as the trip it
 * belongs to.
 */
import { Hono } from 'hono';
import type { Call, ServerEnv } from '../core/backend';
import { idParam, jsonBody } from '../core/caller';
import { notFound, Refusal } from '../core/refusal';
import { tripsOf } from '../trips/trips';
import { streetFilesOf } from './streetFiles';

/** Others' trips don't exist for the caller. */
function readableTrip(call: Call, id: number) {
  const trip = tripsOf(call.get('backend')).get(id);
  const isOpen = trip?.kind === 'trip' && trip.owner === null;
  // A missing trip and a hidden one give the same answer. Without an account the id is undefined,
  // which never equals a null owner.
  if (!trip || !(isOpen || trip.owner === call.get('account')?.id)) throw notFound('Trip');
  return trip;
}

function namedFile(call: Call) {
  const file = streetFilesOf(call.get('backend')).get(idParam(call, 'fileId'));
  if (!file) throw notFound('Street file');
  readableTrip(call, file.trip_id);
  return file;
}

export const streetFileRoutes = new Hono<ServerEnv>()
  .post('/api/mobile/road_graphs', async (call) => {
    const { trip_type: type, trip_id: id, estimate_only: isLook } = await jsonBody(call);
    if (type !== 'trip' && type !== 'user_trip')
      throw new Refusal(422, 'There are no street files for this kind of trip');
    // An id that isn't a number becomes 0 rather than NaN.
    const trip = readableTrip(call, Number(id) || 0);
    if (trip.kind !== type) throw notFound('Trip');
    const files = streetFilesOf(call.get('backend'));
    return call.json(isLook === true ? files.look(trip.id) : files.order(trip.id));
  })
  .get('/api/mobile/road_graphs/:fileId', (call) =>
    call.json(streetFilesOf(call.get('backend')).statusOf(namedFile(call))),
  )
  .get('/api/mobile/road_graphs/:fileId/download', (call) => {
    const { body } = namedFile(call);
    // Covers both a file still being built (null) and one without streets (empty).
    if (!body) throw notFound('Street file');
    return call.body(body, 200, { 'Content-Type': 'application/json' });
  });
