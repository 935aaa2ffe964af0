/*
 * Takes a traveller's wish for a trip, tells how far its planning has come, and gives an account
 * its own copy of a planned trip. A new wish passes the checks for text, trip limit and content,
 * in that order, before desk.start gets it. The later routes answer with what desk.answer makes of
 * a stored trip. The status goes by the caller's own copy first, and by plannedTrip when there is
 * none.
 */
import { Hono } from 'hono';
import type { Call, ServerEnv } from '../backend';
import { idParam, jsonBody, signedIn, textField, wordsFor } from '../caller';
import { refusalOf } from '../planner/planTrip';
import { Refusal } from '../refusal';
import { tripLimit } from '../trips/limits';
import { plannedTrip } from '../trips/tripAccess';

export const planRoutes = new Hono<ServerEnv>();

/** Today's date where the traveller is. */
export function todayOf(call: Call): string {
  const timeZone = call.get('account')?.timeZone ?? undefined;
  // The Swedish format writes a date as year-month-day. At 23:30 UTC on 1 May, a traveller in
  // Tokyo gets 2 May. Without a stored time zone, the server's own one counts.
  return new Date(call.get('backend').now()).toLocaleDateString('sv-SE', { timeZone });
}

export function refuseOverLimit(call: Call) {
  const account = call.get('account');
  const limit = account && tripLimit(account.user);
  // A limit of null means that there is none, and a caller without an account isn't counted here.
  if (!account || limit === null) return;
  // Copies of the kind 'user_trip' count, a record of the kind 'trip' doesn't. With a limit of 3,
  // a wish passes while 2 are kept and is refused once there are 3.
  const kept = call.get('backend').trips.ofOwner(account.id, 'user_trip').length;
  if (kept < limit) return;
  const reason = account.user.anonymous ? 'guest_limit' : 'trip_limit';
  const error = wordsFor(call).say(reason, { count: kept });
  throw new Refusal(422, error, {
    error_code: 'trip_limit_reached',
    upgrade_required: true,
    max_trips: limit,
    tier: account.user.tier ?? 'free',
  });
}

planRoutes.post('/trips', async (call) => {
  const { desk } = call.get('backend');
  const body = await jsonBody(call);
  const query = textField(body, 'query');
  if (!query.trim()) throw new Refusal(422, wordsFor(call).say('no_trip', {}));
  refuseOverLimit(call);

  const { lat, lng, focus_tags } = body;
  // Both must be numbers, or the place is left out. Testing the type instead of the value lets a 0
  // through, which is a real latitude and longitude.
  const near =
    typeof lat === 'number' && typeof lng === 'number'
      ? { latitude: lat, longitude: lng }
      : undefined;
  const focusTags = Array.isArray(focus_tags)
    ? focus_tags.filter((tag): tag is string => typeof tag === 'string')
    : [];
  const locale = call.req.query('locale');
  const request = { query, focusTags, near, today: todayOf(call), locale };
  // Said at once and in words, so that the traveller can write it better.
  const refused = refusalOf(request);
  if (refused) throw new Refusal(422, refused.failure_reason, { error_code: refused.error_code });
  const trip = desk.start(request, call.get('account')?.id ?? null);
  return call.json(desk.answer(trip), 201);
});

planRoutes.get('/trips/:tripId/status', (call) => {
  const { desk, trips } = call.get('backend');
  const tripId = idParam(call, 'tripId');
  const account = call.get('account');
  const copies = account ? trips.copiesOf(tripId).filter((copy) => copy.owner === account.id) : [];
  const asked = Number(call.req.query('user_trip_preference_id'));
  // Without the parameter, asked is NaN, which equals no id, so the first copy is taken.
  const copy = copies.find(({ id }) => id === asked) ?? copies[0];
  // A copy may come from a trip that another traveller planned and shared.
  const answer = desk.answer(copy ?? plannedTrip(call));
  if (answer.state !== 'planned') return call.json(answer);

  const { total_sections, trip_sections, no_of_days, post_plan } = answer;
  return call.json({
    state: 'planned',
    no_of_days,
    total_sections,
    trip_sections,
    post_plan,
    ...(copy ? { user_trip_preference: answer } : { trip_data: answer }),
  });
});

planRoutes.get('/trips/:tripId{\\d+}', (call) =>
  call.json(call.get('backend').desk.answer(plannedTrip(call))),
);

planRoutes.post('/trips/:tripId/adopt', (call) => {
  const { trips, desk, database } = call.get('backend');
  const account = signedIn(call);
  const copyOf = (id: number) => trips.copiesOf(id).find((copy) => copy.owner === account.id);
  const trip = plannedTrip(call, idParam(call, 'tripId'));
  const already = copyOf(trip.id);
  // Makes a second press harmless: it gets the id of the copy that is there. One's own trip
  // without a copy is answered without an id, as JSON leaves out undefined.
  if (already || trip.owner === account.id) {
    return call.json({ already_adopted: true, id: already?.id });
  }
  const copy = database.together(() => {
    const adopted = trips.put({ ...trip, owner: account.id });
    // A trip that is still being planned gets its copy when it is finished.
    return trip.making?.closed ? desk.keepCopy(adopted, account.id) : null;
  });
  return call.json({ already_adopted: false, id: copy?.id });
});
