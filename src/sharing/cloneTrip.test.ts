import { scriptBackend } from '@/core/client/scriptedBackend';

import { cloneTrip } from './cloneTrip';

test.each([
  [{ id: null, type: 'public_trip', shareToken: 'a/b' }, '/public_trips/a%2Fb/clone.json'],
  [{ id: 5, type: 'trip' }, '/trips/5/clone.json'],
  [{ id: 5, type: 'user_trip' }, '/users/1/user_trip_preferences/5/clone.json'],
] as const)('copies %j', async (trip, path) => {
  scriptBackend({
    [`POST ${path}`]: [
      [201, { id: 42 }],
      [201, { id: 7, user_trip_preference: { id: 42 } }],
    ],
  });
  expect([await cloneTrip(trip, 1), await cloneTrip(trip, 1)]).toEqual([42, 42]);
});

test('a refusal that comes with status 200 is no copy', async () => {
  scriptBackend({ 'POST /trips/5/clone.json': [200, { success: false, error: 'Upgrade' }] });
  await expect(cloneTrip({ id: 5, type: 'trip' }, 1)).rejects.toMatchObject({
    data: { error: 'Upgrade' },
  });
});

test('asks nobody for a trip that is not named', async () => {
  const { names } = scriptBackend();
  await expect(cloneTrip({ id: 5, type: 'public_trip' }, 1)).rejects.toThrow(/Invalid/);
  expect(names()).toEqual([]);
});
