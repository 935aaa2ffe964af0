/*
 * Checks which calls for help the phone counts as standing after restarts, lost connections and
 * news from another phone. Each start builds the app from an empty module registry but hands it
 * the same clock, network, key-value store and files, so what a new app knows of earlier calls
 * must come from storage. The table runs its steps by name, an hour apart, while told holds what
 * the backend's record says of the calls.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import * as network from '@/platform/network/network.node';
import { kv } from '@/platform/storage/kv';
import type { CallsForHelp, UserTrip } from '@/records/trip';

const PATH = '/users/1/user_trip_preferences/5';
const HOUR_MS = 3_600_000;
const traveller = { userId: 1, tripId: 5, dayIndex: 1 };
const here = { latitude: 38.7, longitude: -9.1, accuracy: null };

/** An app that has ended sends nothing. */
let end = () => {};

/** The app on this phone, whose memory a new start empties. */
function start() {
  // The previous app loses its user first, so that its timers don't send the stored events
  // alongside the new one.
  end();
  jest.resetModules();
  jest.doMock('@/platform/clock/clock', () => ({ clock }));
  jest.doMock('@/platform/network/network', () => network);
  jest.doMock('@/platform/storage/kv', () => ({ kv }));
  jest.doMock('@/platform/files/files', () => ({ files }));
  const load = jest.requireActual;
  // Loaded after the reset, so that this is the session which the modules below share; one
  // imported at the top would belong to another registry.
  const { session } = load<typeof import('@/core/session/session')>('@/core/session/session');
  session.store.setState({ user: { id: 1 } });
  end = () => session.store.setState({ user: null });
  return {
    ...load<typeof import('./sos')>('./sos'),
    ...load<typeof import('./checkIns')>('./checkIns'),
    ...load<typeof import('./openCalls')>('./openCalls'),
  };
}

/** The trip as the phone has read it last. */
const tripWith = (calls_for_help?: CallsForHelp): UserTrip => ({
  id: 5,
  user_id: 1,
  calls_for_help,
});

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  await kv.removeMany(await kv.keys());
  network.setNetwork({ connected: true, reachable: true });
});

test('a call stands from its first moment on, also when the app ends right then', async () => {
  // No time passes between the two starts, so the call must be stored by the time raiseSos
  // resolves.
  await start().raiseSos(traveller, here);
  expect(await start().openCalls.of(tripWith())).toHaveLength(1);
});

test('a check-in that is answered after a later call for help does not end it', async () => {
  // The answer comes at three seconds and the call at two. The check-in left with an empty list of
  // ends, so its late success names no call and the new one stands.
  const slowly = clock.wait(3000).then(() => [200, { watchers: 1 }] as const);
  scriptBackend({ [`POST ${PATH}/check_in.json`]: slowly });
  const app = start();
  const checkedIn = app.checkIn(traveller, here);
  await clock.advance(2000);
  await app.raiseSos(traveller, here);
  await clock.advance(1000);
  await checkedIn;
  expect(await app.openCalls.of(tripWith())).toHaveLength(1);
});

test.each([
  ['call', true],
  ['offline, call, start', true],
  ['call, check in', false],
  ['call, call and undo', true],
  ['call and undo', false],
  ['offline, check in, call, start, online', true],
  ['offline, call, check in, start, online', false],
  // A second phone calls for help, or says that all is well.
  ['other calls', true],
  ['other calls, check in', false],
  ['call, other is fine', false],
  ['call, other is fine, call', true],
  // Who is fine there doesn't know of a call that is still on this phone.
  ['offline, call, other is fine', true],
  ['offline, call, other is fine, start, online', true],
  ['offline, call, online, other is fine', false],
])('after "%s", it is %j that a call stands', async (steps, isOpen) => {
  const answers = Array.from({ length: 9 }, () => [200, { watchers: 1 }] as const);
  const { calls } = scriptBackend({
    [`POST ${PATH}/sos.json`]: answers,
    [`POST ${PATH}/check_in.json`]: answers,
  });
  let app = start();
  let told: CallsForHelp = {};
  const does: Record<string, () => unknown> = {
    async call() {
      await app.raiseSos(traveller, here);
      // Outlasts the five seconds in which a call can be taken back, so that it leaves if there is
      // a network.
      await clock.advance(6000);
    },
    async 'call and undo'() {
      await app.raiseSos(traveller, here);
      // No time passes before this, so the call is still there to be taken back.
      await app.undoSos(5);
    },
    'check in': async () => app.checkIn(traveller, here, await app.openCalls.of(tripWith(told))),
    async start() {
      app = start();
    },
    offline: () => network.setNetwork({ connected: false }),
    async online() {
      network.setNetwork({ connected: true });
      await app.sosSender.flush({ force: true });
      await app.checkInSender.flush({ force: true });
    },
    'other calls': () => (told = { other: true }),
    'other is fine'() {
      // Takes the keys from requests that were really made. A call that still waits on this phone
      // is missing here, which is why it stands after "offline, call, other is fine".
      const heard = calls.filter(({ name }) => name.endsWith('/sos.json'));
      const keys = heard.map(({ body }) => (body as { client_key: string }).client_key);
      told = Object.fromEntries(keys.map((key) => [key, false]));
    },
  };
  for (const step of steps.split(', ')) {
    await does[step]();
    await clock.advance(HOUR_MS);
  }
  // The backend is away, so that only what the phone knows counts.
  expect((await app.openCalls.of(tripWith(told))).length > 0).toBe(isOpen);
});
