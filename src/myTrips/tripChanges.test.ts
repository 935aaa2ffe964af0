import { scriptBackend } from '@/core/client/scriptedBackend';

import { deleteTrip } from './tripChanges';

test('a trip that is gone already counts as deleted, any other refusal does not', async () => {
  scriptBackend({
    'DELETE /users/1/user_trip_preferences/5': [
      [404, {}],
      [500, {}],
    ],
  });
  const trip = { id: 5, type: 'user_trip', userId: 1 } as const;
  await deleteTrip(trip);
  await expect(deleteTrip(trip)).rejects.toMatchObject({ status: 500 });
});
