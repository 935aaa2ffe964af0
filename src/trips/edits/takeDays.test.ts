import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';

import { removeStop } from './changeStops';

test('who is refused hears of it soon, also where the network then falls silent', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  await session.signIn('token', { id: 3 });
  scriptBackend({
    'DELETE /user_day_itineraries/7/stops/9': [409, {}],
    'GET /user_day_itineraries/7': new Promise<never>(() => undefined),
  });
  const stop = { id: 5, trip_day_destination_id: 9 };
  const day = { id: 7, destinations: [stop] };
  const told = jest.fn();
  removeStop({ trip: { id: 1, type: 'user_trip' }, day }, stop).catch(told);
  await clock.advance(0);
  await clock.advance(5000);
  expect(told).toHaveBeenCalled();
});
