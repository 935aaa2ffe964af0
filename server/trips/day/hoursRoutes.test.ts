/*
 * Runs the routes for a day's hours and stops against a real test server, as a phone would call
 * them. Each test plans a trip as a new guest, changes it over HTTP and fetches the day again, so
 * that it sees what was stored and not just what a call answered. The tests share one server but
 * no trips, and within a test the calls build on each other in order.
 */
import type { DayItinerary, Trip } from '../../../src/records/trip';
import type { RunningServer } from '../../startServer';
import { openPhone, startTestServer } from '../../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer({ planSeconds: 0 });
});
afterAll(() => server.close());

const namesOf = ({ destinations }: DayItinerary) => destinations!.map(({ name }) => name);

async function planned(query: string) {
  const phone = openPhone(server.origin);
  const { user } = await phone.beGuest();
  const { user_trip_preference } = await phone.plan(query);
  const trip = user_trip_preference as Trip;
  // Takes the position in the trip's list, from 0, while an alert names a day by its day_index.
  // The ids come from the first plan; the day itself is fetched anew on each call.
  const dayAt = (index: number): Promise<DayItinerary> =>
    phone.get(`/user_day_itineraries/${trip.day_itineraries![index].id}`);
  return { phone, trip, dayAt, path: `/users/${user.id}/user_trip_preferences/${trip.id}` };
}

test('a plan fits its dates; on others a closed museum can go to another day', async () => {
  const { phone, trip, dayAt, path } = await planned('10 to 13 June 2027: Lisbon with art');
  expect(trip.timing_alert).toEqual({ alerts: [] });
  // Two days later the trip runs from Saturday to Tuesday instead of Thursday to Sunday, so a
  // visit can land on a weekday on which its museum is closed.
  const dates = { from_date: '2027-06-12', to_date: '2027-06-15' };
  const moved: Trip = await phone
    .call('PATCH', path, { user_trip_preference: dates })
    .then(({ body }) => body);
  const alert = moved.timing_alert!.alerts!.find(({ issue }) => issue === 'closed_on_day')!;
  expect(alert).toMatchObject({ destination_name: 'National Tile Museum', fix: { kind: 'move' } });

  const from = moved.day_itineraries!.findIndex(({ day_index }) => day_index === alert.day);
  const day = await dayAt(from);
  const stop = day.destinations!.find(({ id }) => id === alert.destination_id)!;
  const address = `/user_day_itineraries/${day.id}/stops/${stop.trip_day_destination_id}`;
  const { options } = await phone.get(`${address}/move_options`);
  // The alert and the list of options must agree: the day that the alert proposes is the first one
  // offered.
  expect(options[0].day_index).toBe(alert.fix!.day);
  const target = moved.day_itineraries!.findIndex(({ id }) => id === options[0].day_id);
  const before = await dayAt(target);

  // The first answer may be lost, so that the phone asks again.
  for (let i = 0; i < 2; i++)
    expect((await phone.call('POST', `${address}/move`, { to_day_id: before.id })).status).toBe(
      200,
    );
  expect(namesOf(await dayAt(from))).not.toContain(stop.name);
  const after = await dayAt(target);
  // Compares whole lists, so a second copy of the stop after the repeated move would fail here.
  // Sorting leaves out the order, which the move may change.
  expect(namesOf(after).sort()).toEqual([...namesOf(before), stop.name].sort());
  expect(after.details).toMatch(/<strong>\d\d:\d\d–\d\d:\d\d National Tile Museum/);
  expect(after.timing_alerts).toEqual([]);
});

test('a day that its traveller has planned gets an order in which all is open', async () => {
  const { phone, dayAt } = await planned(
    'Lisbon, 10 June 2027\nDay 1\n10:00 LX Factory\n12:30 Lunch at Time Out Market\n17:00 Miradouro de Santa Luzia\n18:30 Jerónimos Monastery',
  );
  // Only the monastery can't keep its written hour, as 18:30 is after its closing at 18:00. The
  // other three are expected to stay, which leaves it the gap between lunch and the viewpoint.
  const day = await dayAt(0);
  expect(day.timing_alerts).toMatchObject([
    { issue: 'arrives_after_closing', arrival: '18:30', closes: '18:00', fix: { kind: 'reorder' } },
  ]);
  const fit = () => phone.post(`/user_day_itineraries/${day.id}/fit_opening_hours`);
  expect(await fit()).toEqual({ reordered: true });
  const after = await dayAt(0);
  expect(after.timing_alerts).toEqual([]);
  // The hours that were written stay.
  expect(after.details).toMatch(
    /10:00–.*LX Factory.*12:30–.*Time Out.*14:20–.*Jerónimos.*17:00–.*Santa Luzia/,
  );
  // 860 is 14:20 and 950 is 15:50, so the monastery has moved to third place with a visit of 90
  // minutes.
  expect(after.destinations![2].visit).toMatchObject({ from: 860, to: 950 });
  // A second call finds nothing left to change and says so.
  expect(await fit()).toEqual({ reordered: false });
  const stranger = openPhone(server.origin);
  await stranger.beGuest();
  const refused = await stranger.call('POST', `/user_day_itineraries/${day.id}/fit_opening_hours`);
  expect(refused.status).toBe(404);
});

test('a day is called after the stops that it has, wherever they are changed', async () => {
  const { phone, dayAt, path } = await planned('4 days in Lisbon from 3 May 2027');
  const day = await dayAt(1);
  const { name, trip_day_destination_id: row } = day.destinations!.find((stop) =>
    day.name!.includes(stop.name!),
  )!;
  // The draft is opened before the stop is deleted from the day, so both start with the same stops
  // and the two deletions can be compared.
  const { draft } = await phone.get(`${path}/edit.json`);
  const { body } = await phone.call('POST', `${path}/drafts/${draft.id}/delete_stop.json`, {
    day_index: 2,
    stop_index: day.destinations!.findIndex((stop) => stop.trip_day_destination_id === row),
  });
  await phone.call('DELETE', `/user_day_itineraries/${day.id}/stops/${row}`, {});
  const after = await dayAt(1);
  expect(after.name).not.toContain(name);
  expect(after.summary).toMatch(/\w/);
  expect(after.summary).not.toContain(name);
  // Deleting in the draft and deleting on the day itself must lead to the same name. The draft
  // call counts days from 1, hence day_index 2 for the entry at 1.
  expect(after.name).toBe(body.draft.day_itineraries[1].name);
});

test('an own place to sleep leaves the day as it was, and another stop its arrival', async () => {
  const { phone, dayAt } = await planned('4 days in Lisbon from 3 May 2027');
  const before = await dayAt(0);
  const stops = `/user_day_itineraries/${before.id}/stops`;
  const custom_place = { name: 'Tante Mia', latitude: 38.72, longitude: -9.14 };
  // On this first day the bed is the last of the destinations, and its row is given another place
  // instead of being removed.
  const bed = before.destinations!.at(-1)!.trip_day_destination_id;
  await phone.call('PUT', `${stops}/${bed}/place`, { client_key: 'bed', custom_place });
  const { name, details } = before;
  const slept = await dayAt(0);
  expect(slept).toMatchObject({ name, details, location_for_sleep: { name: 'Tante Mia' } });

  await phone.post(stops, { client_key: 'stop', custom_place, position: 0 });
  const { location_to_start } = before;
  expect(location_to_start).toMatchObject({ is_airport: true });
  // The new stop goes in at position 0, yet the day must still begin at the airport and not at
  // that stop.
  expect((await dayAt(0)).location_to_start).toEqual(location_to_start);
});

test('an emptied last day is no free one, and warns of no restaurants', async () => {
  const { phone, dayAt } = await planned('3 days in Edinburgh from 3 May 2027, vegetarian');
  const day = await dayAt(2);
  // Makes sure that the warning is there at first; otherwise its absence at the end would prove
  // nothing.
  expect(day.details).toContain('every restaurant');
  for (const { trip_day_destination_id: row } of day.destinations!)
    await phone.call('DELETE', `/user_day_itineraries/${day.id}/stops/${row}`, {});
  const after = await dayAt(2);
  // A day with a journey home isn't called free time, even when no stop is left on it.
  expect(after.name).toBe('Edinburgh at your own pace');
  expect(after.details).not.toContain('every restaurant');
});
