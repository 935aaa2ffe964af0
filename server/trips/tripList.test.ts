/*
 * Checks over the server's routes that a listed trip changes its timezone as the clock moves on.
 */
import { openPhone, startTestServer } from '../testing/phone';

test('a trip through two countries is listed with the clocks of the one where it is today', async () => {
  const server = await startTestServer({ planSeconds: 0 });
  try {
    const phone = openPhone(server.origin);
    const { user } = await phone.beGuest();
    await phone.plan('2 days in Lisbon and 2 days in Tokyo from today');
    // A function, so that the list is fetched anew after the clock has moved.
    const zoneNow = async () =>
      (await phone.get(`/users/${user.id}/user_trip_preferences`)).trips[0].timezone;
    expect(await zoneNow()).toBe('Europe/Lisbon');
    // Three days on is the fourth day, the second in Tokyo.
    await phone.post('/dev/clock', { addMs: 3 * 86_400_000 });
    expect(await zoneNow()).toBe('Asia/Tokyo');
  } finally {
    await server.close();
  }
});
