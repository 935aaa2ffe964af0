import type { DayItinerary } from '@/records/trip';
import { openPhone, startTestServer } from '../../testing/phone';

test('mornings begin where the night before is spent, whatever changes the bed', async () => {
  const server = await startTestServer({ planSeconds: 0 });
  const { token, user } = await openPhone(server.origin).post('/dev/sample', { name: 'adam' });
  const phone = openPhone(server.origin, token);
  const { user_trip_preference: trip } = await phone.plan(
    'Hotel Avenida Palace, Lisbon\nCheck-in: 13 April 2027\nCheck-out: 17 April 2027',
  );
  const path = `/users/${user.id}/user_trip_preferences/${trip.id}`;
  const days = async () => (await phone.get(path)).day_itineraries as DayItinerary[];
  const mornings = async () => (await days()).slice(1).map((day) => day.location_to_start?.name);
  const palace = 'Hotel Avenida Palace';
  expect(await mornings()).toEqual([palace, palace, palace, palace]);

  const dates = { from_date: '2027-08-02', to_date: '2027-08-06' };
  await phone.call('PATCH', path, { user_trip_preference: dates, keep_plan: false });
  expect(await mornings()).toEqual([palace, palace, palace, palace]);

  const fourth = (await days())[3]!;
  const stops = `/user_day_itineraries/${fourth.id}/stops`;
  const aunt = { name: 'Aunt Rosa', latitude: 38.75, longitude: -9.15 };
  const added = await phone.post(stops, { client_key: 'a', position: 99, custom_place: aunt });
  expect((await mornings())[3]).toBe('Aunt Rosa');
  const row = added.trip_day_destination_id;
  await phone.call('DELETE', `${stops}/${row}`, {});
  expect((await mornings())[3]).toBe(palace);
  await server.close();
});
