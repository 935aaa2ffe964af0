/*
 * Checks that a new starting place reaches the text of a day that is already planned. The change
 * carries no dates, so the trip is not planned anew for it.
 */
import { openPhone, startTestServer } from '../testing/phone';

test('a flight that is entered later takes the place of the train that was planned', async () => {
  const server = await startTestServer({ planSeconds: 0 });
  const phone = openPhone(server.origin);
  const { user } = await phone.beGuest();
  const { user_trip_preference: trip } = await phone.plan(
    'From Berlin by train to Paris, 4 days there',
  );
  const path = `/users/${user.id}/user_trip_preferences/${trip.id}`;
  const firstDay = async () => (await phone.get(path)).day_itineraries[0].details;
  // Without this, the last check would also pass for a plan that never had the train.
  expect(await firstDay()).toContain('From Berlin to Paris by train');
  const flight = { arrival_from: 'Amman, Jordan', arrival_to: 'Paris, France' };
  await phone.call('PATCH', path, { user_trip_preference: flight });
  const flown = await firstDay();
  await server.close();
  expect(flown).not.toContain('by train');
});
