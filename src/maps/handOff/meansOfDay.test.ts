import { scriptBackend } from '@/core/client/scriptedBackend';
import { recentTrips } from '@/trips/open/recentTrips';

import { meansOfDay } from './meansOfDay';

test('the day of a shared plan that nobody keeps is not taken for one of another trip', async () => {
  scriptBackend({
    'GET /day_itineraries/7': [200, { id: 7, transportation_mode: 'bike' }],
    'GET /user_day_itineraries/7': [200, { id: 7, transportation_mode: 'car' }],
  });
  const plan = { id: 12, type: 'public_trip', shareToken: 'abc' } as const;
  expect(await meansOfDay(plan, 7)).toBeNull();
  recentTrips.keep({ id: 12, type: 'public_trip', share_token: 'abc', public_source: 'trip' });
  expect(await meansOfDay(plan, 7)).toBe('bike');
});
