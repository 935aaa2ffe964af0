/*
 * Lets the app read, change, save and drop the unsaved changes to a trip, its draft. The routes
 * that change something pass through openDraft, which refuses while the trip or the draft is busy;
 * reading stays possible meanwhile. A request body is awaited before the database work begins, so
 * that the checks and the change run in one synchronous callback. The routes for edits by hand
 * come from the keys of handEdits: a new entry there is a new address here.
 */
import { Hono } from 'hono';
import type { Call, ServerEnv } from '../core/backend';
import { idParam, jsonBody, signedIn, textField, todayOf, wordsFor } from '../core/caller';
import { once } from '../core/once';
import { notFound, Refusal } from '../core/refusal';
import { say } from '../planner/words/said';
import { isPolishing } from '../trips/postPlanRun';
import { preferenceFor } from '../trips/preference';
import { ownTrip } from '../trips/tripAccess';
import { tripsOf, type StoredTrip } from '../trips/trips';
import { draftAnswer } from './draftAnswer';
import { draftDeskOf } from './draftDesk';
import { isBusy } from './draftRun';
import { draftsOf, type Draft } from './drafts';
import { handEdits, refuseIfMoved } from './handEdits';
import { tellingOf } from '../trips/day/dayTitle';

export const draftRoutes = new Hono<ServerEnv>();

const TRIP = '/users/:userId/user_trip_preferences/:preferenceId{\\d+}';
const DRAFT = `${TRIP}/drafts/:draftId{\\d+}`;

const desk = (call: Call) => draftDeskOf(call.get('backend'));
const together = <T>(call: Call, work: () => T) => call.get('backend').database.together(work);

/** The trip of an address and its draft, when both may be changed now. */
function openDraft(call: Call): { trip: StoredTrip; draft: Draft } {
  const now = call.get('backend').now();
  const trip = ownTrip(call);
  const draft = desk(call).current(trip);
  // The address for applying has no draft id, so nothing is compared there. Elsewhere an outdated
  // id gets a 404 even while the trip is busy, because this stands before both 423 answers.
  if (call.req.param('draftId') && idParam(call, 'draftId') !== draft.id) throw notFound('Draft');
  if (isPolishing(trip.postPlan, now)) throw new Refusal(423, say('trip_busy'));
  // The app reads the draft again, and follows what another phone has begun.
  if (isBusy(draft.run, now)) throw new Refusal(423, say('draft_busy'));
  return { trip, draft };
}

draftRoutes.get(`${TRIP}/edit`, (call) => {
  const trip = ownTrip(call);
  const draft = together(call, () => desk(call).current(trip));
  return call.json({
    preference: preferenceFor(call, trip),
    draft: draftAnswer(call.get('backend'), draft, trip, wordsFor(call)),
  });
});

draftRoutes.get('/drafts/:draftId{\\d+}/status', (call) => {
  const { id: owner } = signedIn(call);
  const backend = call.get('backend');
  // This address names neither traveller nor trip, so ownership is followed from the draft to its
  // trip to the owner. An unknown draft, another kind of trip and somebody else's trip all end in
  // the same 404.
  const known = draftsOf(backend).get(idParam(call, 'draftId'));
  const trip = known && tripsOf(backend).get(known.tripId);
  if (trip?.kind !== 'user_trip' || trip.owner !== owner) throw notFound('Draft');
  return call.json(draftAnswer(backend, desk(call).current(trip), trip, wordsFor(call)));
});

draftRoutes.post(`${TRIP}/apply_draft`, once, (call) =>
  together(call, () => {
    const { trip, draft } = openDraft(call);
    desk(call).apply(trip, draft);
    return call.json({ success: true });
  }),
);

draftRoutes.post(`${DRAFT}/discard`, once, (call) =>
  together(call, () => {
    const { trip, draft } = openDraft(call);
    const restored = desk(call).discard(draft);
    const answer = draftAnswer(call.get('backend'), restored, trip, wordsFor(call));
    return call.json({ draft: answer, regenerating: false });
  }),
);

const LONGEST_MESSAGE = 5000;

draftRoutes.post(`${DRAFT}/process_message`, once, async (call) => {
  const message = textField(await jsonBody(call), 'message').trim();
  if (!message) throw new Refusal(422, say('not_clear'));
  // Some signs stand for many letters.
  if (message.normalize('NFKC').length > LONGEST_MESSAGE) {
    // Length is measured with such signs spelt out: U+FDFA becomes 18 characters, so 300 of them
    // count as 5400 and are refused. The desk still gets the message as it was typed, only
    // trimmed.
    throw new Refusal(422, say('too_much_text', { count: LONGEST_MESSAGE }));
  }
  return together(call, () => {
    const { trip, draft } = openDraft(call);
    desk(call).request(trip, draft, message, {
      words: wordsFor(call),
      today: todayOf(call),
      userName: signedIn(call).user.full_name ?? undefined,
    });
    return call.json({ success: true });
  });
});

// Messages stored for a later moment are left out until the clock reaches it, so asking again can
// bring more without any new request.
draftRoutes.get(`${TRIP}/user_assistant_messages`, (call) =>
  call.json({ messages: draftsOf(call.get('backend')).messages(ownTrip(call).id) }),
);

/** Days count from 1 here, across all chapters. */
for (const [name, change] of Object.entries(handEdits)) {
  draftRoutes.post(`${DRAFT}/${name}`, once, async (call) => {
    const body = await jsonBody(call);
    return together(call, () => {
      const backend = call.get('backend');
      const { trip, draft } = openDraft(call);
      const days = desk(call).daysOf(trip, draft);
      // Day 1 is at 0. A missing or unreadable number becomes NaN, which finds no day and so ends
      // in the 404 below, as 0 does.
      const at = Number(body.day_index) - 1;
      if (!days[at]) throw notFound('Day');
      refuseIfMoved(days[at], body);
      const changed = change({ days, at, body, backend, telling: tellingOf(trip) });
      // Days are compared by identity, so an edit must hand back the days it leaves alone as the
      // same objects. A stop moved from day 2 to day 4 gives [2, 4].
      const touched = changed.flatMap((day, index) => (day === days[index] ? [] : [index + 1]));
      const edited = desk(call).changeByHand(trip, draft, changed, touched);
      return call.json({ draft: draftAnswer(backend, edited, trip, wordsFor(call)) });
    });
  });
}
