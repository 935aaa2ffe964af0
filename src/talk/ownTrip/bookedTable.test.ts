/*
 * Saves a Lisbon day with a museum and a restaurant booked for 19:00, then asks about it in five
 * ways, each read by matchRequest and answered by answerFromTrip without a network.
 */
import { setTimeZone } from '@/core/tools/timeZone.testkit';
import { matchRequest } from '@/sentences/matchRequest';

import { saveTrip, stop } from '../offline/savedTrips.testkit';
import { answerFromTrip } from './answerFromTrip';

const table = stop('Laurentina', {
  types: ['restaurant'],
  booking: { source: 'reservation', kind: 'dining', start_time: '19:00' },
});

test.each([
  'Where is dinner tonight?',
  'What’s next?',
  'When do we go to Laurentina?',
  'What comes after the museum?',
  'What’s the 2nd stop today?',
])('%s: a booked table is told by its hour, and not by when one is there', async (request) => {
  setTimeZone('Europe/Lisbon');
  jest.spyOn(Date, 'now').mockReturnValue(Date.parse('2026-05-02T17:30:00+01:00'));
  const lisbon = { id: 1, name: 'Lisbon', timezone: 'Europe/Lisbon', from_date: '2026-05-02' };
  await saveTrip(lisbon, [[stop('Tile Museum'), table]]);
  const told = await answerFromTrip(matchRequest(request), { userId: '1' }, false);
  expect(told?.responseText).toMatch(/Laurentina.*19:00/);
  // 18:50 stands nowhere in the saved trip. Told here, it would be a worked-out arrival in place
  // of the booked hour.
  expect(told?.responseText).not.toMatch('18:50');
});
