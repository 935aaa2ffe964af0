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

  const fourth = (await days())[3];
  const stops = `/user_day_itineraries/${fourth.id}/stops`;
  const aunt = { name: 'Aunt Rosa', latitude: 38.75, longitude: -9.15 };
  const added = await phone.post(stops, { client_key: 'a', position: 99, custom_place: aunt });
  expect((await mornings())[3]).toBe('Aunt Rosa');
  const row = added.trip_day_destination_id;
  await phone.call('DELETE', `${stops}/${row}`, {});
  expect((await mornings())[3]).toBe(palace);
  await server.close();
});

test('who takes a hotel out of a day sleeps there no more, though nobody could find it', async () => {
  const server = await startTestServer({ planSeconds: 0 });
  const phone = openPhone(server.origin);
  await phone.beGuest();
  const { user_trip_preference: trip } = await phone.plan(
    'Hotel Rosa, Porto\nCheck-in: 13 April 2027\nCheck-out: 15 April 2027',
  );
  const [{ id, stay }] = trip.day_itineraries as DayItinerary[];
  expect(stay).toMatchObject({ name: 'Hotel Rosa', located: false });
  const day = `/user_day_itineraries/${id}`;
  await phone.call('DELETE', `${day}/stops/${stay!.trip_day_destination_id}`, {});
  expect((await phone.get(day)).stay).toBeNull();
  await server.close();
});

test('the stops of a day follow one another as their traveller wants it', async () => {
  const server = await startTestServer({ planSeconds: 0 });
  const phone = openPhone(server.origin);
  await phone.beGuest();
  const { user_trip_preference: trip } = await phone.plan('4 days in Lisbon from 3 May 2027');
  const address = `/user_day_itineraries/${trip.day_itineraries[1].id}`;
  const rowsOf = ({ destinations }: DayItinerary) =>
    destinations!.map((stop) => stop.trip_day_destination_id!);
  const before: DayItinerary = await phone.get(address);
  const rows = rowsOf(before);
  const [first, second, ...others] = rows;
  const wanted = [second, first, ...others];
  const order = (client_key: string, ids: unknown[], seen = rows, by = phone) =>
    by.call('PATCH', `${address}/reorder_destinations`, {
      client_key,
      trip_day_destination_ids: ids,
      base_trip_day_destination_ids: seen,
    });

  for (const ids of [wanted.slice(1), [...wanted, 1], [first, first, ...others], []])
    expect((await order('bad', ids)).status).toBe(422);
  const stranger = openPhone(server.origin);
  await stranger.beGuest();
  expect((await order('theirs', wanted, rows, stranger)).status).toBe(404);
  expect(await phone.get(address)).toEqual(before);

  const { body: ordered } = await order('a', wanted);
  expect(ordered).toMatchObject({ changed: true, description_status: 'regenerating' });
  expect(rowsOf(ordered)).toEqual(wanted);
  const { details, location_to_start, stay } = await phone.get(address);
  expect(details).not.toBe(before.details);
  expect({ location_to_start, stay }).toMatchObject({
    location_to_start: before.location_to_start,
    stay: before.stay,
  });

  const stale = await order('b', rows);
  expect(stale.status).toBe(409);
  expect(rowsOf(stale.body.user_day_itinerary)).toEqual(wanted);
  // An answer was lost, and by now the stops stand as before.
  await order('c', rows, wanted);
  const again = await order('a', wanted);
  expect([again.status, again.body.changed, rowsOf(again.body)]).toEqual([200, false, rows]);
  await server.close();
});

test('a restaurant takes the place of a free meal, which is back without it', async () => {
  const server = await startTestServer({ planSeconds: 0 });
  const phone = openPhone(server.origin);
  await phone.beGuest();
  const { user_trip_preference: trip } = await phone.plan('4 days in Lisbon from 3 May 2027');
  const [, second, third, last] = (trip.day_itineraries as DayItinerary[]).map(
    ({ id }) => `/user_day_itineraries/${id}`,
  );
  const stopsOf = async (day: string) => ((await phone.get(day)) as DayItinerary).destinations!;
  /** "Lunch", "Joe’s Pizza": what one eats on a day, in its order. */
  const eatenOn = async (day: string) =>
    ((await phone.get(day)) as DayItinerary)
      .details!.match(/(?<=<strong>[\d:–]+ ).*?(?=<)/g)!
      .filter((text) => /^(Lunch|Dinner|Joe|Ann)/.test(text));
  const before = await phone.get(second);
  expect(await eatenOn(second)).toEqual(['Lunch', 'Dinner at Bonjardim']);

  const [{ latitude, longitude }] = before.destinations;
  const add = async (name: string, position: number): Promise<number> => {
    const custom_place = { name, icon_key: 'restaurant', latitude, longitude };
    const sent = { client_key: name, position, custom_place };
    return (await phone.post(`${second}/stops`, sent)).trip_day_destination_id;
  };
  const remove = (row: number) => phone.call('DELETE', `${second}/stops/${row}`, {});
  const joes = await add('Joe’s Pizza', 1);
  expect(await eatenOn(second)).toEqual(['Joe’s Pizza', 'Dinner at Bonjardim']);

  const rows = (await stopsOf(second)).map((stop) => stop.trip_day_destination_id!);
  for (const at of [2, 0, 1]) {
    const trip_day_destination_ids = rows.filter((row) => row !== joes).toSpliced(at, 0, joes);
    const sent = { client_key: `to ${at}`, trip_day_destination_ids };
    await phone.call('PATCH', `${second}/reorder_destinations`, sent);
    expect(await eatenOn(second)).toEqual(['Joe’s Pizza', 'Dinner at Bonjardim']);
  }

  const anns = await add('Ann’s Diner', 2);
  await remove(joes);
  expect(await eatenOn(second)).toEqual(['Ann’s Diner', 'Dinner at Bonjardim']);
  await remove(anns);
  expect((await phone.get(second)).details).toBe(before.details);

  // A table of the plan that goes to another day does the same there.
  expect(await eatenOn(third)).toContain('Lunch');
  const table = (await stopsOf(last)).find(({ name }) => name === 'Cervejaria Ramiro')!;
  const to_day_id = Number(third.split('/').at(-1));
  await phone.post(`${last}/stops/${table.trip_day_destination_id}/move`, { to_day_id });
  expect((await eatenOn(third))[0]).toBe('Lunch at Cervejaria Ramiro');
  expect(await eatenOn(third)).not.toContain('Lunch');
  expect(await eatenOn(last)).toEqual(['Lunch']);
  await server.close();
});
