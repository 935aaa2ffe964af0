import { scriptBackend } from '@/core/client/scriptedBackend';

import { deleteTrip } from './tripChanges';

test('a trip that is gone already counts as deleted, any other refusal does not', async () => {
  scriptBackend({
    'DELETE /users/1/user_trip_preferences/5': [
      [404, {}],
      [500, {}],
    ],
  });
  await deleteTrip(1, 5);
  await expect(deleteTrip(1, 5)).rejects.toMatchObject({ status: 500 });
});
