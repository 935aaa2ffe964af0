/*
 * Sends one Spanish request for an alarm through routing and reply, with and without a network,
 * and checks where the traveller is led before and after the trip is saved.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { matchRequest } from '@/sentences/matchRequest';
import { localToday } from '@/trips/facts/tripDates';

import { saveTrip } from '../offline/savedTrips.testkit';
import { buildCommandReply } from '../replies/commandReply';
import { executeCommandHybrid } from '../turn/hybridRouting';

const path = '/users/7/user_trip_preferences';
/**
 * Beginning and ending today keeps the trip under way on whichever day the test runs.
 */
const today = localToday();
const trip = { id: 3, name: 'Lisbon', from_date: today, to_date: today };

async function ask(mode: 'online' | 'offline_keyword') {
  const match = matchRequest('Ponme una alarma para salir al mirador');
  const context = { userId: '7', language: 'es-MX' };
  return buildCommandReply(await executeCommandHybrid(match, mode, context));
}

test('who asks for an alarm is led to the trip, which has to be saved first', async () => {
  scriptBackend({ [`GET ${path}`]: [200, [trip]] });
  expect(await ask('online')).toMatchObject({
    text: expect.stringContaining('Guárdalo para usarlo sin conexión'),
    help: { save: { id: 3, userId: 7, name: 'Lisbon' } },
  });
  // Saving between the two checks is what changes the answer: now toEqual also proves that the
  // offer to save is gone.
  await saveTrip(trip, [[]]);
  for (const mode of ['online', 'offline_keyword'] as const)
    expect(await ask(mode)).toEqual({
      text: expect.stringMatching(/^Mientras viajas/),
      spoken: true,
      help: { trip: '/user-trip/3?at=today' },
    });
});
