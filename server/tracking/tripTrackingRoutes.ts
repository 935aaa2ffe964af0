/*
 * Sets up, reports and matches the trackings of a whole trip. Middleware adds their state to
 * answers that other routes give for trips, and starts or ends trackings after a trip is saved or
 * a booking changes. A run is made by a POST and then asked for by its id; a match is asked for by
 * a POST and carried out by the first read after its waiting time. What lasts between calls lies
 * in the stores of runs and setups.
 */
import { Hono } from 'hono';
import type { TrackingMatch } from '@/records/conciergeRun';
import type { TripListItem, UserTrip } from '@/records/trip';
import { adding } from '../core/adding';
import type { Call, ServerEnv } from '../core/backend';
import { idParam, jsonBody, signedIn, textField, todayOf, wholeNumber } from '../core/caller';
import { once } from '../core/once';
import { notFound, Refusal } from '../core/refusal';
import { airportsNear } from '../offers/flights/airports';
import { refusalOf } from '../planner/planTrip';
import { isDate } from '../core/dates';
import { ownTrip, ownTripOf } from '../trips/tripAccess';
import { deskOf } from '../trips/tripDesk';
import { refuseOverLimit } from '../trips/tripLimit';
import { type StoredTrip, tripsOf } from '../trips/trips';
import { chipsOf } from './chips';
import { finishRuns, setUpTrackings } from './concierge';
import { driftOf, endBooked, matchTrip } from './matchTrip';
import { runRecord, setupRecord } from './runRecord';
import { isSetUp, runsOf } from './runs';
import { setupsOf } from './setups';
import { isToBook } from './trackingsFor';

/** The trackings of a trip as a whole: setting them up, and matching them when it has changed. */
export const tripTrackingRoutes = new Hono<ServerEnv>();

const TRIPS = '/users/:userId/user_trip_preferences';
const MOST_ADULTS = 9;

// Goes before all handlers here, so that they read runs that are already brought up to date.
tripTrackingRoutes.use(async (call, next) => {
  finishRuns(call.get('backend'));
  await next();
});

/**
 * Without a run, a trip that has trackings needs no setup and gets null, and one without any is
 * asked where it starts from. With a run, the question waits until the run has an outcome.
 */
function setupOf(call: Call, trip: StoredTrip, hasTrackings: boolean) {
  const run = runsOf(call.get('backend')).ofTrip(trip.id);
  const needs_input = !isSetUp(run) && !hasTrackings;
  if (!run) return needs_input ? { needs_input, origin: trip.record.arrival_from } : null;
  const setup = setupRecord(call, run);
  return { ...setup, needs_input: !!run.outcome && needs_input };
}

/** What a trip tells of its trackings. Where there is nothing to book any more, only of those it has. */
function withTrackings<Trip extends UserTrip | TripListItem>(call: Call, answer: Trip): Trip {
  const backend = call.get('backend');
  const trip = tripsOf(backend).get(answer.id);
  const chips = chipsOf(call, answer.id);
  const isOpen = !!trip && isToBook(backend, trip) && !trip.record.agency_departure;
  // A trip that is over and has no trackings stays as it was, without `price_trackings`. An open
  // one gets an empty list instead, and the caller below relies on that difference.
  if (!isOpen && !chips.length) return answer;
  const { isLimited } = setupsOf(backend).get(answer.id);
  return { ...answer, price_trackings: chips, tracking_limit_reached: isOpen && isLimited };
}

tripTrackingRoutes.use(
  `${TRIPS}/:preferenceId{\\d+}`,
  adding<UserTrip>((call, answer) => {
    const trip = withTrackings(call, answer);
    const stored = tripsOf(call.get('backend')).get(trip.id);
    // An empty list passes here, so an open trip without trackings still gets its setup.
    if (!trip.price_trackings || !stored) return trip;
    const { isStale, isMissing } = driftOf(call.get('backend'), stored);
    return {
      ...trip,
      tracking_setup: isToBook(call.get('backend'), stored)
        ? setupOf(call, stored, trip.price_trackings.length > 0)
        : null,
      price_trackings_stale: isStale,
      price_trackings_missing: isMissing,
    };
  }),
);
tripTrackingRoutes.use(
  TRIPS,
  adding<{ trips: TripListItem[] }>((call, answer) => ({
    ...answer,
    trips: answer.trips.map((listed) => {
      const trip = withTrackings(call, listed);
      // Trips without trackings skip the comparison, which saves work on long lists, and count as
      // not stale.
      const stored = trip.price_trackings?.length && tripsOf(call.get('backend')).get(trip.id);
      const isStale = !!stored && driftOf(call.get('backend'), stored).isStale;
      return { ...trip, price_trackings_stale: isStale };
    }),
  })),
);

/** Whoever saves a trip for its prices has them tracked at once. */
for (const path of ['/trips/:tripId/adopt', '/public_trips/:shareToken/clone'])
  tripTrackingRoutes.post(path, async (call, next) => {
    const { start_tracking: isWanted } = await jsonBody(call);
    await next();
    // Only a trip that was really saved is tracked, so this waits for the answer.
    if (!isWanted || !call.res.ok) return;
    // A body can be read only once: reading the answer itself would leave nothing to send.
    const { id } = (await call.res.clone().json()) as { id?: number };
    const backend = call.get('backend');
    const trip = id ? tripsOf(backend).get(id) : null;
    // A trip that already has a run gets no second one.
    if (trip && !runsOf(backend).ofTrip(trip.id)) setUpTrackings(backend, trip);
  });

// Whoever isn't booked any more is one more to track for.
tripTrackingRoutes.post(
  '/:kind{flight_bookings|hotel_bookings}/:id/:step{confirm|cancel}',
  async (call, next) => {
    // The booking has to change first, since `endBooked` goes by what is booked now. A refused
    // step ends nothing.
    await next();
    if (call.res.ok) endBooked(call.get('backend'), signedIn(call).id);
  },
);

/**
 * Written words win over coordinates, which count only if both are numbers. They become the city
 * of the first airport found near them, or an empty string if there is none.
 */
function originIn(body: Record<string, unknown>): string {
  const origin = textField(body, 'origin').trim().slice(0, 200);
  const { lat: latitude, lng: longitude } = body;
  if (origin || typeof latitude !== 'number' || typeof longitude !== 'number') return origin;
  return airportsNear({ lat: latitude, lng: longitude })[0]?.city ?? '';
}

// With a trip id, that trip's trackings are set up at once. Without one, a new trip is planned
// from the words first, and the run waits for it.
tripTrackingRoutes.post('/trip_concierge_runs', once, async (call) => {
  const backend = call.get('backend');
  const account = signedIn(call);
  const body = await jsonBody(call);
  const origin = originIn(body);
  if (body.user_trip_preference_id) {
    const trip = ownTripOf(call, wholeNumber(String(body.user_trip_preference_id)));
    // An empty origin spreads to nothing, so the trip keeps the one it had.
    const from = origin && { arrival_from: origin };
    // Saved before the setup, because flights are looked for only from the trip's `arrival_from`.
    const known = tripsOf(backend).put({ ...trip, record: { ...trip.record, ...from } });
    return call.json({ run: runRecord(call, setUpTrackings(backend, known)) }, 201);
  }
  // From here on a new trip comes into being, so it is the limit on trips that counts.
  refuseOverLimit(call);
  const request = {
    query: textField(body, 'query'),
    focusTags: [],
    today: todayOf(call),
    locale: call.req.query('locale') ?? account.user.preferred_language ?? undefined,
  };
  // Checked before the desk starts, so refused words leave no run behind.
  const refused = refusalOf(request);
  if (refused) throw new Refusal(422, refused.failure_reason, { error_code: refused.error_code });
  const startDate = textField(body, 'start_date');
  // `plannedTrip` is what the desk works on, and `tripId` stays null until there is a trip. Twelve
  // adults are kept as 9, none as null, and a start that is no date as an empty string.
  const run = runsOf(backend).add({
    owner: account.id,
    tripId: null,
    plannedTrip: deskOf(backend).start(request, account.id).id,
    asked: {
      origin,
      startDate: isDate(startDate) ? startDate : '',
      adults: Math.min(wholeNumber(String(body.adults)), MOST_ADULTS) || null,
    },
    searching: null,
  });
  return call.json({ run: runRecord(call, run) }, 201);
});

tripTrackingRoutes.get('/trip_concierge_runs/:id', (call) => {
  const run = runsOf(call.get('backend')).get(idParam(call, 'id'));
  if (!run || run.owner !== signedIn(call).id) throw notFound('Run');
  return call.json({ run: runRecord(call, run) });
});

/**
 * Goes from idle to running to done. No timer does the work: the first call after `until` matches
 * the trip and stores the result, and later calls only read it.
 */
function matchOf(call: Call, trip: StoredTrip): TrackingMatch {
  const backend = call.get('backend');
  const setup = setupsOf(backend).get(trip.id);
  if (!setup.match) return { status: 'idle' };
  const { until, result: known } = setup.match;
  if (known) return { status: 'done', result: known };
  if (until > backend.now()) return { status: 'running' };
  return backend.database.together(() => {
    const result = matchTrip(backend, trip);
    // Reads the setup again instead of using the one from above, so that whatever the matching
    // wrote to it isn't overwritten.
    setupsOf(backend).put({ ...setupsOf(backend).get(trip.id), match: { until, result } });
    return { status: 'done', result };
  });
}

const MATCH = `${TRIPS}/:preferenceId{\\d+}/trip_tracking_reconcile`;

tripTrackingRoutes.get(MATCH, (call) => call.json(matchOf(call, ownTrip(call))));
tripTrackingRoutes.post(MATCH, (call) => {
  const trip = ownTrip(call);
  const backend = call.get('backend');
  const setups = setupsOf(backend);
  const { status } = matchOf(call, trip);
  // Asking again during a match doesn't push back its end. After one is done, a new one begins
  // with an empty result.
  if (status !== 'running') {
    const match = { until: backend.now() + backend.planningTime, result: null };
    setups.put({ ...setups.get(trip.id), match });
  }
  // With a planning time of 0, `until` is already reached, so this very answer can be "done".
  return call.json(matchOf(call, trip), 202);
});
