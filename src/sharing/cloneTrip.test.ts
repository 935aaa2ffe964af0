/*
 * Checks the path, the answer and the timing of a copy against a scripted backend. Queued edits go
 * through the real outbox, and a clock moved by hand decides how long the server takes to answer
 * them.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { newWaiting } from '@/core/outbox/newWaiting';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import { placeOutbox } from '@/trips/edits/placeOutbox';

import { cloneTrip } from './cloneTrip';

// The 9000 wait in the table below starts as the file loads, and its case advances only 5000. This
// lets the rest run out.
afterAll(() => clock.advance(9000));

test.each([
  [{ id: null, type: 'public_trip', shareToken: 'a/b' }, '/public_trips/a%2Fb/clone.json'],
  [{ id: 5, type: 'trip' }, '/trips/5/clone.json'],
  [{ id: 5, type: 'user_trip' }, '/users/1/user_trip_preferences/5/clone.json'],
] as const)('copies %j', async (trip, path) => {
  // The two answers serve the two calls in turn: a bare copy, then one wrapped in a record whose
  // own id, 7, must not be returned.
  scriptBackend({
    [`POST ${path}`]: [
      [201, { id: 42 }],
      [201, { id: 7, user_trip_preference: { id: 42 } }],
    ],
  });
  expect([await cloneTrip(trip, 1), await cloneTrip(trip, 1)]).toEqual([42, 42]);
});

type Removal = NonNullable<Parameters<typeof scriptBackend>[0]>[string];

test.each<[when: string, removal: Removal, isSent: boolean]>([
  ['after what was changed in it', [200, { id: 3 }], true],
  ['when its changes take too long', clock.wait(9000).then(() => [200, { id: 3 }]), true],
  ['at once without a network', 'lost', false],
])('copies an own trip %s', async (_, removal, isSent) => {
  await session.signIn('a', { id: 1 });
  setNetwork({ connected: isSent });
  const copy = '/users/1/user_trip_preferences/5/clone.json';
  const stop = '/user_day_itineraries/3/stops/8';
  const { names } = scriptBackend({
    [`DELETE ${stop}`]: removal,
    [`POST ${copy}`]: [201, { id: 42 }],
  });
  await placeOutbox.put({
    ...newWaiting('x'),
    userId: 1,
    tripId: 5,
    tripType: 'user_trip',
    dayIndex: 1,
    request: { kind: 'remove', dayId: 3, tripDayDestinationId: 8 },
  });
  const copied = cloneTrip({ id: 5, type: 'user_trip' }, 1);
  // The copy isn't awaited yet: the clock may move only once a first request is out.
  while (!names().length) await new Promise(setImmediate);
  // At 5000 the removal, due at 9000, is still unanswered, so the copy must go ahead without it.
  if (removal instanceof Promise) await clock.advance(5000);
  expect(await copied).toBe(42);
  // The order counts: a copy sent before the removal would still contain the stop.
  expect(names()).toEqual([...(isSent ? [`DELETE ${stop}`] : []), `POST ${copy}`]);
});

test('a refusal that comes with status 200 is no copy', async () => {
  scriptBackend({ 'POST /trips/5/clone.json': [200, { success: false, error: 'Upgrade' }] });
  await expect(cloneTrip({ id: 5, type: 'trip' }, 1)).rejects.toMatchObject({
    data: { error: 'Upgrade' },
  });
});

test('asks nobody for a trip that is not named', async () => {
  const { names } = scriptBackend();
  // An id alone doesn't name a public trip; without its token no path is built.
  await expect(cloneTrip({ id: 5, type: 'public_trip' }, 1)).rejects.toThrow(/Invalid/);
  expect(names()).toEqual([]);
});
