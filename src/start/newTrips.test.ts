import { saveAgencyPlan } from '@/agencies/client/agencyCalls';
import { joinDeparture } from '@/agencies/departures/departureCalls';
import { scriptBackend } from '@/core/client/scriptedBackend';
import { adoptPendingAnonymousTrips, rememberAnonymousTrip } from '@/core/session/adoption';
import { session } from '@/core/session/session';
import { planTrip } from '@/plan/run/planTrip';
import { importTrip, requestTrip } from '@/plan/run/requests';
import { clock } from '@/platform/clock/clock';
import { cloneTrip } from '@/sharing/cloneTrip';
import { createConcierge } from '@/tracking/concierge/createConcierge';
import { trackTrip, trackTripRequest } from '@/tracking/trip/trackTrip';
import { addCovers, forgetCover } from '@/trips/copies/tripCovers';
import { onNewTrip } from '@/trips/open/newTrips';
import { startTrips } from '@/trips/start';

const photo = 'https://example.com/tower.jpg';
const made = { id: 9, user_trip_preference: { id: 9 }, user_trip_preference_id: 9 };
const plan = (ask: Parameters<typeof planTrip>[0]) =>
  planTrip(ask, { onReady: () => undefined, onFailed: () => undefined });

beforeAll(async () => {
  startTrips();
  await session.signIn('a', { id: 1 });
  scriptBackend({
    'GET /ip/location': [200, {}],
    'POST /trips': [201, { id: 7, state: 'created', no_of_days: 3 }],
    'GET /trips/7/status': [200, { state: 'planned', ...made }],
    'POST /public_trips/x/clone.json': [201, made],
    'POST /departures/LISBON/join.json': [201, made],
    'POST /api/mobile/agency_plans/3/save': [201, made],
    'POST /trips/8/adopt': [200, made],
    'GET /trips/8/status': [
      200,
      { user_trip_preference: { id: 9, route: [{ photos_with_attribution: [{ url: photo }] }] } },
    ],
    'POST /trip_concierge_runs': [201, { run: { ...made, status: 'completed' } }],
  });
});

test.each<[way: string, go: () => unknown]>([
  ['planned', () => plan(() => requestTrip({ query: 'Lisbon' }))],
  ['imported', () => plan(() => importTrip(async () => ({ trip_id: 7 })))],
  ['planned with its prices', () => createConcierge().start({ query: 'Lisbon', adults: 1 })],
  ['copied', () => cloneTrip({ id: null, type: 'public_trip', shareToken: 'x' }, 1)],
  ['joined', () => joinDeparture('LISBON', 'link', {})],
  ['taken over from an agency', () => saveAgencyPlan(3)],
  ['tracked', () => trackTrip(trackTripRequest({ id: 8, type: 'trip' })!)],
  [
    'planned before the sign-in',
    async () => {
      await rememberAnonymousTrip(8);
      await adoptPendingAnonymousTrips();
    },
  ],
])('the phone hears at once of a trip that is %s', async (_, go) => {
  let heard = 0;
  const stop = onNewTrip(() => heard++);
  await go();
  await clock.advance(5000);
  stop();
  expect(heard).toBe(1);
});

test('a trip that was planned before the sign-in keeps its picture', async () => {
  await forgetCover({ id: 9, type: 'user_trip' });
  await rememberAnonymousTrip(8);
  await adoptPendingAnonymousTrips();
  await clock.advance(5000);
  expect(await addCovers({})).toEqual({ 9: photo });
});
