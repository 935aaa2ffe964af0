import { scriptBackend } from '@/core/client/scriptedBackend';

import { cloneTrip } from './cloneTrip';

test.each([
  [{ tripType: 'public_trip', shareToken: 'a/b' }, '/public_trips/a%2Fb/clone.json'],
  [{ tripType: 'trip', tripId: 5 }, '/trips/5/clone.json'],
  [{ tripType: 'user_trip', tripId: 5 }, '/users/1/user_trip_preferences/5/clone.json'],
] as const)('copies %j', async (target, path) => {
  scriptBackend({
    [`POST ${path}`]: [
      [201, { id: 42 }],
      [201, { id: 7, user_trip_preference: { id: 42 } }],
    ],
  });
  expect([await cloneTrip(target, 1), await cloneTrip(target, 1)]).toEqual([42, 42]);
});

test('asks nobody for a trip that is not named', async () => {
  const { names } = scriptBackend();
  await expect(cloneTrip({ tripType: 'public_trip', tripId: 5 }, 1)).rejects.toThrow(/Invalid/);
  expect(names()).toEqual([]);
});
