import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer({ planSeconds: 0 });
});
afterAll(() => server.close());

test('a trip is called as its reader says it, until the traveler gives it a name', async () => {
  const phone = openPhone(server.origin);
  const { user } = await phone.beGuest();
  const { user_trip_preference: trip } = await phone.plan('4 days in Lisbon');
  const list = `/users/${user.id}/user_trip_preferences`;
  const names = async (locale: string) => {
    const { name, region } = await phone.get(`${list}/${trip.id}?locale=${locale}`);
    return [(await phone.get(`${list}?locale=${locale}`)).trips[0].name, name, region];
  };
  expect([await names('de'), await names('zh'), await names('en')]).toEqual([
    ['4 Tage Lissabon', '4 Tage Lissabon', 'Lissabon, Portugal'],
    ['里斯本4日游', '里斯本4日游', '里斯本，葡萄牙'],
    ['4 days in Lisbon', '4 days in Lisbon', 'Lisbon, Portugal'],
  ]);
  // Phones look for places with what they read.
  const query = new URLSearchParams({ place_name: 'MAAT, 里斯本，葡萄牙' });
  expect(await phone.get(`/destinations/geocode?${query}`)).toMatchObject({ lat: 38.6959 });
  const body = { user_trip_preference: { name: 'Honeymoon' } };
  await phone.call('PATCH', `${list}/${trip.id}`, body);
  expect(await names('de')).toEqual(['Honeymoon', 'Honeymoon', 'Lissabon, Portugal']);
});
