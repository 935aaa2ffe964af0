/*
 * Answers what the app asks about places: the guide to a single one, and the stops of a trip by
 * their ids or by a focus tag. The two questions about stops exist under three addresses, which
 * differ only in how the trip is found. Both go through `stopsOf`, which reads the days afresh for
 * each call and names them in the caller's language.
 */
import { Hono } from 'hono';
import type { Call, ServerEnv } from '../core/backend';
import { wordsFor } from '../core/caller';
import { notFound } from '../core/refusal';
import { namedIn } from '../trips/day/tellDay';
import { nameFor } from '../trips/nameFor';
import { ownTrip, plannedTrip, sharedTrip } from '../trips/tripAccess';
import { tripsOf, type StoredTrip } from '../trips/trips';
import { destinationDetails } from './destinationDetails';

export const destinationRoutes = new Hono<ServerEnv>();

destinationRoutes.get('/destinations/:destinationId/details', (call) => {
  const details = destinationDetails(Number(call.req.param('destinationId')));
  if (!details) throw notFound('Details');
  return call.json(details);
});

/**
 * Makes one list of the stops of all days, in the order of the days. A day without destinations
 * adds nothing, and a place visited on two days appears twice.
 */
const stopsOf = (call: Call, trip: StoredTrip) =>
  tripsOf(call.get('backend'))
    .days(trip.id)
    .map((day) => namedIn(day, wordsFor(call)))
    .flatMap(({ record, content }) =>
      (record.destinations ?? []).map((stop) => ({
        ...stop,
        day_name: nameFor({ content }, wordsFor(call)),
      })),
    );

const TRIP_ADDRESSES: [string, (call: Call) => StoredTrip][] = [
  ['/trips/:tripId', plannedTrip],
  ['/public_trips/:shareToken', sharedTrip],
  ['/users/:userId/user_trip_preferences/:preferenceId', ownTrip],
];

for (const [address, tripOf] of TRIP_ADDRESSES) {
  destinationRoutes.get(`${address}/destination_details`, (call) => {
    // Ids are compared as text, so `12,15` needs no parsing. Without `ids` the set holds just an
    // empty text, which is the id of no stop, and the answer is an empty list.
    const asked = new Set((call.req.query('ids') ?? '').split(','));
    // Keyed by id, so a place with several stops is answered once, with the photos of its last
    // stop.
    const found = new Map(
      stopsOf(call, tripOf(call))
        .filter(({ id }) => asked.has(String(id)))
        .map(({ id, photos_with_attribution = [] }) => [id, { id, photos_with_attribution }]),
    );
    return call.json({ destinations: [...found.values()] });
  });

  destinationRoutes.get(`${address}/destinations/focus_tag/:focusTag`, (call) => {
    const trip = tripOf(call);
    const stops = stopsOf(call, trip);
    const tag = call.req.param('focusTag');
    // The tags come from all stops of the trip, not just from those that match, each once and in
    // the order in which they first appear. A tag that no stop has gives an empty list, not a
    // failure.
    return call.json({
      destinations: stops.filter(({ focus_tags }) => focus_tags?.includes(tag)),
      all_focus_tags: [...new Set(stops.flatMap(({ focus_tags }) => focus_tags ?? []))],
      trip_name: nameFor(trip, wordsFor(call)),
    });
  });
}
