import { scriptBackend } from '@/core/client/scriptedBackend';

import { deleteTrip } from './tripChanges';

test('any success deletes a trip, and so does its being gone, but no other refusal', async () => {
  scriptBackend({
    'DELETE /users/1/user_trip_preferences/5': [[200], [404, {}], [500, {}]],
  });
  const trip = { id: 5, type: 'user_trip', userId: 1 } as const;
  await deleteTrip(trip);
  await deleteTrip(trip);
  await expect(deleteTrip(trip)).rejects.toMatchObject({ status: 500 });
});
