import { Hono } from 'hono';
import type { ServerEnv } from '../core/backend';
import { idParam, jsonBody, signedIn, textField, todayOf, wordsFor } from '../core/caller';
import { once } from '../core/once';
import { Refusal } from '../core/refusal';
import { say } from '../planner/words/said';
import { refusalOf } from '../planner/planTrip';
import { keepCopy } from './copyTrip';
import { tripFor } from './reports/tripReports';
import { plannedTrip } from './tripAccess';
import { deskOf } from './tripDesk';
import { refuseOverLimit } from './tripLimit';
import { tripsOf } from './trips';

export const planRoutes = new Hono<ServerEnv>();

planRoutes.post('/trips', once, async (call) => {
  const desk = deskOf(call.get('backend'));
  const body = await jsonBody(call);
  const query = textField(body, 'query');
  if (!query.trim()) throw new Refusal(422, say('no_trip'));
  refuseOverLimit(call);

  const { lat, lng, focus_tags } = body;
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
  return call.json(desk.answer(trip, wordsFor(call)), 201);
});

planRoutes.get('/trips/:tripId/status', (call) => {
  const backend = call.get('backend');
  const trips = tripsOf(backend);
  const tripId = idParam(call, 'tripId');
  const account = call.get('account');
  const copies = account ? trips.copiesOf(tripId).filter((copy) => copy.owner === account.id) : [];
  const asked = Number(call.req.query('user_trip_preference_id'));
  const copy = copies.find(({ id }) => id === asked) ?? copies[0];
  // A copy may come from a trip that another traveller planned and shared.
  const answer = tripFor(call, copy ?? plannedTrip(call));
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

planRoutes.get('/trips/:tripId{\\d+}', (call) => call.json(tripFor(call, plannedTrip(call))));

planRoutes.post('/trips/:tripId/adopt', (call) => {
  const backend = call.get('backend');
  const trips = tripsOf(backend);
  const account = signedIn(call);
  const copyOf = (id: number) => trips.copiesOf(id).find((copy) => copy.owner === account.id);
  const trip = plannedTrip(call, idParam(call, 'tripId'));
  const already = copyOf(trip.id);
  if (already || trip.owner === account.id) {
    return call.json({ already_adopted: true, id: already?.id });
  }
  const copy = backend.database.together(() => {
    const adopted = trips.put({ ...trip, owner: account.id });
    // A trip that is still being planned gets its copy when it is finished.
    return trip.making?.closed ? keepCopy(backend, adopted, account.id) : null;
  });
  return call.json({ already_adopted: false, id: copy?.id });
});
