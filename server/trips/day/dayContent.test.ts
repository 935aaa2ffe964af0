/*
 * Checks what the text of a planned day says after its traveller changes the language, renames an
 * appointment or adds and removes stops. One server runs for all the tests, while each plans its
 * own trip as a new guest. The day is fetched again after a change, so the checks see what the
 * server now tells and not an earlier answer.
 */
import type { DayItinerary, Trip } from '../../../src/records/trip';
import type { RunningServer } from '../../startServer';
import { openPhone, startTestServer } from '../../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer({ planSeconds: 0 });
});
afterAll(() => server.close());

/**
 * A heading runs from a strong tag to the next tag of whatever kind. A day without any makes this
 * throw, which fails the test.
 */
const headings = ({ details }: DayItinerary) =>
  details!.match(/(?<=<strong>).*?(?=<)/g)!.map((text) => text.trim());

async function planned(query: string) {
  const phone = openPhone(server.origin);
  const { user } = await phone.beGuest();
  const trip = (await phone.plan(query)).user_trip_preference as Trip;
  // Counts from 0, so dayAt(1) is the second day: 4 May in a trip from 3 to 5 May.
  const dayAt = async (at: number): Promise<DayItinerary> =>
    (await phone.get(`/users/${user.id}/user_trip_preferences/${trip.id}`)).day_itineraries[at];
  const { id, destinations } = await dayAt(1);
  // Added stops get the coordinates of the day's first stop, so they lie where the day already
  // goes.
  const { latitude, longitude } = destinations![0];
  const stops = `/user_day_itineraries/${id}/stops`;
  return {
    phone,
    dayAt,
    async add(name: string, position: number): Promise<number> {
      const custom_place = { name, latitude, longitude };
      const added = await phone.post(stops, { client_key: name, position, custom_place });
      // The number of the new row, which remove needs.
      return added.trip_day_destination_id;
    },
    remove: (row: number) => phone.call('DELETE', `${stops}/${row}`, {}),
  };
}

test('an appointment keeps its hour in another language, also when the day is changed there', async () => {
  const { phone, dayAt, add } = await planned(
    'Lisbon from 3 to 5 May 2027, with a business meeting on 4 May at 3 pm',
  );
  await phone.post('/change_locale', { locale: 'fr' });
  const appointment = expect.stringMatching(/^15:00.* Votre rendez-vous/);
  expect(headings(await dayAt(1))).toContainEqual(appointment);
  // Adding a stop changes the day while French is set; the hour and the words have to outlast
  // that.
  await add('Aunt Rosa', 1);
  expect(headings(await dayAt(1))).toContainEqual(appointment);
});

test('an appointment is called what its traveler calls it, in every language', async () => {
  const { phone, dayAt } = await planned(
    'Lisbon from 3 to 5 May 2027, with a business meeting on 4 May at 3 pm',
  );
  const { custom_place_id: id } = (await dayAt(1)).destinations!.find(
    ({ stop_kind }) => stop_kind === 'custom',
  )!;
  await phone.call('PATCH', `/custom_places/${id}`, { custom_place: { name: 'Lunch with Ana' } });
  await phone.post('/change_locale', { locale: 'de' });
  const day = await dayAt(1);
  expect(headings(day)).toContainEqual(expect.stringMatching(/^15:00.* Lunch with Ana$/));
  expect(day.destinations!.map(({ name }) => name)).toContain('Lunch with Ana');
});

test('a stop called “Lunch” is a stop, and leaves the day as it was when it goes', async () => {
  const { dayAt, add, remove } = await planned('4 days in Lisbon from 3 May 2027');
  const before = await dayAt(1);
  // Takes only a Lunch right after a digit, as in "13:00 Lunch".
  const meals = headings(before).filter((text) => /\d Lunch/.test(text));
  expect(meals).toHaveLength(1);
  const row = await add('Lunch', 1);
  expect(headings(await dayAt(1)).filter((text) => /\d Lunch/.test(text))).toHaveLength(2);
  await remove(row);
  // Compares the whole text, so a shifted hour elsewhere in the day would show as well.
  expect((await dayAt(1)).details).toBe(before.details);
});

test('a line of the traveler’s own keeps its place in the day', async () => {
  const { dayAt, add } = await planned(
    'Porto, 3 to 5 May 2027\nDay 1\nDay 2\n10:00 Ribeira\n13:00 Lunch\nCall mum at 18:00\n20:00 Clérigos Tower\nDay 3',
  );
  const linesAbout = async () => {
    const told = (await dayAt(1)).details!.split('</p>');
    // Cuts the day at lunch: Ribeira has to stand before it and the Tower after it, also once a
    // stop is added.
    const at = told.findIndex((text) => text.includes('13:00 Lunch'));
    return [told.slice(0, at).join().includes('Ribeira'), told.slice(at).join().includes('Tower')];
  };
  expect(await linesAbout()).toEqual([true, true]);
  await add('Aunt Rosa', 2);
  expect(await linesAbout()).toEqual([true, true]);
});
