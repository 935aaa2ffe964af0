/*
 * Serves a traveller's own trips: the list in pages, and reading, changing, pinning, deleting and
 * sharing a single one. The routes for one trip take it from ownTrip and work on what that
 * returns. The list is sorted as a whole before a page is cut from it, and only the trips on that
 * page have their clocks looked up.
 */
import { Hono } from 'hono';
import type { TripListItem } from '@/records/trip';
import type { Call, ServerEnv } from '../core/backend';
import { jsonBody, namedUser, todayOf, wordsFor } from '../core/caller';
import { changeBasics } from './changeBasics';
import { deleteTrip } from './deletedTrips';
import { preferenceFor } from './preference';
import { setPublic, sharingOf } from './sharing';
import { ownTrip } from './tripAccess';
import { tripList } from './tripList';
import { tripsOf, zoneOf } from './trips';

const PAGE_SIZE = 20;
const LIST = '/users/:userId/user_trip_preferences';
/**
 * Only digits match, so a path with a word in this place is left to other routes.
 */
const ONE = `${LIST}/:preferenceId{\\d+}`;

export const userTripRoutes = new Hono<ServerEnv>();

/** A trip through several countries has the clocks of the one in which it is today. */
function withClocksNow(call: Call, item: TripListItem): TripListItem {
  const trips = tripsOf(call.get('backend'));
  const today = todayOf(call);
  // Both ends count as under way. Without an end date the comparison is with '', which fails.
  const isUnderWay = !!item.from_date && item.from_date <= today && today <= (item.to_date ?? '');
  if (!isUnderWay) return item;
  // Days are read only for a trip under way. If none has today's date, zoneOf falls back to the
  // timezone of the trip.
  const day = trips.days(item.id).find(({ record }) => record.date === today);
  return { ...item, timezone: zoneOf(trips.get(item.id)!, day) };
}

userTripRoutes.get(LIST, (call) => {
  const account = namedUser(call);
  // A missing page, 0 or 'abc' becomes 1 through the fallback, and -3 through Math.max. Page 2
  // then holds the items 20 to 39, counted from 0.
  const page = Math.max(1, Number(call.req.query('page')) || 1);
  const all = tripList(
    tripsOf(call.get('backend')).ofOwner(account.id, 'user_trip'),
    todayOf(call),
    wordsFor(call),
  );
  const trips = all
    .slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE)
    .map((item) => withClocksNow(call, item));
  // 41 trips make 3 pages, and no trips make 0. A page beyond the end is empty but still tells the
  // true total.
  const total_pages = Math.ceil(all.length / PAGE_SIZE);
  return call.json({ trips, pagination: { page, total: all.length, total_pages } });
});

userTripRoutes.get(ONE, (call) => call.json(preferenceFor(call, ownTrip(call))));

userTripRoutes.patch(ONE, async (call) => {
  const backend = call.get('backend');
  const body = await jsonBody(call);
  // The body is awaited beforehand, so that nothing pauses between reading the trip and changing
  // it.
  const { trip, replan } = backend.database.together(() =>
    changeBasics(backend, ownTrip(call), body),
  );
  return call.json({ ...preferenceFor(call, trip), ...(replan && { replan }) });
});

/** Who says what it is to be can say so twice. */
userTripRoutes.patch(`${ONE}/toggle_pin`, async (call) => {
  // Without a boolean the present state is flipped, so sending that twice undoes it.
  const { pinned: wanted } = await jsonBody(call);
  const trip = ownTrip(call);
  const pinned = typeof wanted === 'boolean' ? wanted : !trip.pinned;
  // put also moves the time of the last change, by which pinned trips are sorted.
  tripsOf(call.get('backend')).put({ ...trip, pinned });
  return call.json({ pinned });
});

userTripRoutes.delete(ONE, (call) => {
  deleteTrip(call.get('backend'), ownTrip(call));
  return call.json({ success: true });
});

for (const [action, isPublic] of [
  ['make_public', true],
  ['make_private', false],
] as const)
  userTripRoutes.patch(`${ONE}/${action}`, (call) => {
    const trip = setPublic(call.get('backend'), ownTrip(call), isPublic);
    return call.json({ success: true, ...sharingOf(trip) });
  });
