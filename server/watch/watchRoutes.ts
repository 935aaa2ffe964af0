/*
 * Serves the private link by which others follow a trip, and adds what belongs to it to the
 * answers of the trip routes. Owners get their signs, calls and link with a trip, and watchers
 * find the trips they follow in their own list. The routes under /watch find the trip by its token
 * alone, while those under /users ask for the owner. Signs and watchers are kept in the store
 * behind watching, which the handlers read afresh.
 */
import { Hono } from 'hono';
import type { TripListItem, UserTrip } from '../../src/records/trip';
import { accountsOf } from '../accounts/accounts';
import { adding } from '../core/adding';
import type { Call, ServerEnv } from '../core/backend';
import { jsonBody, signedIn, wordsFor } from '../core/caller';
import { notFound, Refusal } from '../core/refusal';
import { publicTrip } from '../trips/publicTrip';
import { tripFor } from '../trips/reports/tripReports';
import { ownTrip } from '../trips/tripAccess';
import { tripListItem } from '../trips/tripList';
import { type StoredTrip, tripsOf } from '../trips/trips';
import { callsIn } from './callsIn';
import { nearestStop } from './nearestStop';
import { withSigns } from './watchedTrip';
import { watchingOf } from './watching';

/** The link with which family follows a trip, and what it shows. Stands before the trips' own routes. */
export const watchRoutes = new Hono<ServerEnv>();

const LIST = '/users/:userId/user_trip_preferences';
const ONE = `${LIST}/:preferenceId{\\d+}`;
const MOST_WATCHERS = 10;

const watching = (call: Call) => watchingOf(call.get('backend'));

const linkOf = (call: Call, token: string) => ({
  watch_over_me_share_token: token,
  watch_over_me_url: `${new URL(call.req.url).origin}/watch/${token}`,
});

/**
 * The token may come with .json at its end, which is cut off first. An unknown token and a trip
 * that is gone get the same answer.
 */
function watchedTrip(call: Call): StoredTrip {
  const id = watching(call).tripOf((call.req.param('token') ?? '').replace(/\.json$/, ''));
  const trip = id === null ? null : tripsOf(call.get('backend')).get(id);
  if (!trip) throw notFound('Trip');
  return trip;
}

/** Owners see their own check-ins and their link. */
watchRoutes.use(
  ONE,
  adding<UserTrip>((call, trip) => {
    // Without a link there is no token, and the spread below then adds nothing.
    const token = watching(call).tokenOf(trip.id);
    const signs = watching(call).signs(trip.id);
    return {
      ...withSigns(trip, signs),
      calls_for_help: callsIn(signs),
      ...(token && linkOf(call, token)),
    };
  }),
);

/** Trips of others that one watches over come after one's own. */
watchRoutes.use(
  LIST,
  adding<{ trips: TripListItem[] }>((call, answer) => {
    // Watched trips go with the first page alone, or they would turn up again on each further one.
    if (Number(call.req.query('page') ?? 1) > 1) return answer;
    const trips = tripsOf(call.get('backend'));
    // The store gives ids. One whose trip no longer exists becomes an empty list and so drops out.
    const watched = watching(call)
      .watchedBy(signedIn(call).id)
      .flatMap((id) => trips.get(id) ?? [])
      .map((trip) => ({
        ...tripListItem(trip, wordsFor(call)),
        // A link that was closed opens no copy.
        share_token: trip.shareToken,
        is_watched: true,
        watch_over_me_share_token: watching(call).tokenOf(trip.id),
      }));
    return { ...answer, trips: [...answer.trips, ...watched] };
  }),
);

watchRoutes.post(`${ONE}/enable_watch_over_me`, (call) => {
  const token = watching(call).enable(ownTrip(call).id);
  return call.json({ success: true, ...linkOf(call, token) });
});

watchRoutes.post(`${ONE}/nearest_stop`, async (call) => {
  const { latitude, longitude } = await jsonBody(call);
  const { day_itineraries: days } = tripFor(call, ownTrip(call));
  // A missing coordinate becomes NaN, for which nearestStop gives null, and the answer then says
  // success: false.
  const nearest_stop = nearestStop(days ?? [], Number(latitude), Number(longitude));
  return call.json({ success: !!nearest_stop, nearest_stop });
});

watchRoutes.get('/watch/:token', (call) => {
  const stored = watchedTrip(call);
  const account = call.get('account');
  const trip = publicTrip(tripFor(call, stored));
  // Whoever has this link isn't handed the trip's other links along with it.
  const { share_token: _share, shareable_url: _url, social_share_url: _social, ...shown } = trip;
  return call.json({
    trip: {
      ...withSigns(shown, watching(call).signs(stored.id)),
      // Not whose post it was made from, but who is under way.
      created_by: accountsOf(call.get('backend')).get(stored.owner!)?.user.full_name ?? null,
      watch_over_me_can_watch: account?.id !== stored.owner,
      watch_over_me_watching: !!account && watching(call).watchers(stored.id).includes(account.id),
    },
  });
});

watchRoutes.post('/watch/:token/watchers', (call) => {
  const { id } = signedIn(call);
  const trip = watchedTrip(call);
  if (trip.owner === id) throw new Refusal(422, 'This is your own trip');
  const known = watching(call).watchers(trip.id);
  // Someone who already watches may ask again even when the list is full: with ten watchers an
  // eleventh is refused, but none of the ten.
  if (!known.includes(id) && known.length >= MOST_WATCHERS)
    throw new Refusal(422, 'watcher_limit_reached');
  watching(call).watch(trip.id, id);
  return call.json({ success: true, watching: true });
});

// The trip is looked up first, so an unknown link is answered as not found before the caller's
// account is asked for.
watchRoutes.delete('/watch/:token/watchers', (call) => {
  watching(call).unwatch(watchedTrip(call).id, signedIn(call).id);
  return call.json({ success: true, watching: false });
});
