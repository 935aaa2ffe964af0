/*
 * Runs the import routes on a real test server, through the same requests that a phone sends. Most
 * tests post something, wait for the trip to be finished and look at its region, documents or
 * error. The others check that input which says nothing is refused at once with status 422. One
 * server is shared by all tests, while each opens phones of its own or posts a form directly.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  // Planning is given a small fraction of a second, as many tests wait for a finished trip.
  server = await startTestServer({ planSeconds: 0.05 });
});
afterAll(() => server.close());

const text = (words: string) => Buffer.from(words).toString('base64');

// The last row has no file data at all, so Lisbon can come from the file name alone.
test.each([
  ['import_text', { text: 'Our hotel in Rome is booked, 3 nights.' }, 'Rome'],
  [
    'import',
    { file_name: 'a.txt', file_type: 'text/plain', file_data: text('2 days in Paris') },
    'Paris',
  ],
  [
    'import',
    { file_name: 'Lisbon-3-days.pdf', file_type: 'application/pdf', file_data: '' },
    'Lisbon',
  ],
])('%s plans from what it is given', async (path, body, city) => {
  const phone = openPhone(server.origin);
  const { trip_id } = await phone.post(`/trips/${path}`, body);
  expect((await phone.finished(trip_id)).trip_data.region).toContain(city);
});

test('a pasted ticket stands among the documents, and its flight on the day', async () => {
  const phone = openPhone(server.origin);
  // One flight on one date is enough to give the trip its airports, a document named after the
  // flight, and a first day that carries the flight number.
  const ticket =
    'TP 1352 Lisbon LIS - London LHR Fri 9 Apr 2027 18:30 - 21:20\nBooking code K7XQ2P';
  const { trip_id } = await phone.post('/trips/import_text', { text: ticket });
  const { trip_data } = await phone.finished(trip_id);
  expect(trip_data).toMatchObject({
    arrival_from: 'LIS',
    arrival_to: 'LHR',
    booking_documents: [{ filename: 'TP 1352.txt' }],
    day_itineraries: [{ arrival_flight_no: 'TP 1352' }, {}, {}],
  });
  // The stored file must hold the pasted text unchanged, not a summary of it.
  const file = await fetch(server.origin + trip_data.booking_documents[0].file_url);
  expect(await file.text()).toBe(ticket);
});

/**
 * Goes around the phone helper, because photos are sent as a multipart form and not as JSON. Each
 * photo is a single letter, so nothing but its name can tell where it was taken.
 */
const photosNamed = (...names: string[]) => {
  const form = new FormData();
  for (const name of names) form.append('images[]', new Blob(['x'], { type: 'image/jpeg' }), name);
  form.append('source', 'share_intent');
  return fetch(`${server.origin}/trips/import`, { method: 'POST', body: form });
};

test('photos become one trip, and all stand among its documents', async () => {
  const phone = openPhone(server.origin);
  // The first name arrives with encoded spaces and must be decoded to be understood. IMG_7.jpg
  // names no place but is kept as a document all the same.
  const { trip_id } = await (
    await photosNamed('A%20day%20in%20Porto.jpg', 'porto_2.jpg', 'IMG_7.jpg')
  ).json();
  const { trip_data } = await phone.finished(trip_id);
  expect(trip_data.region).toContain('Porto');
  expect(trip_data.booking_documents).toHaveLength(3);
});

test('what only a name is known of, and that says nothing, is refused with a way on', async () => {
  const phone = openPhone(server.origin);
  // The data isn't empty, but a PDF is not read as text, which leaves the word "scan".
  const file = { file_name: 'scan.pdf', file_type: 'application/pdf', file_data: text('%PDF') };
  const answers = [
    await phone.call('POST', '/trips/import', file),
    await phone.call('POST', '/trips/import_url', { url: 'https://social.example/p/Cx81bZ/' }),
  ];
  expect(answers).toEqual([
    { status: 422, body: expect.objectContaining({ error: expect.stringContaining('paste') }) },
    { status: 422, body: expect.objectContaining({ error: expect.stringContaining('paste') }) },
  ]);
  // Both names shrink to "IMG", so two photos say no more than one.
  expect((await photosNamed('IMG_1.jpg', 'IMG_2.jpg')).status).toBe(422);
});

test('an empty text is not taken for a photo', async () => {
  const phone = openPhone(server.origin);
  // Being a text file, it isn't refused with 422 like a nameless scan. A trip is started from the
  // word "notes", and the error shows on the finished trip.
  const file = { file_name: 'notes.txt', file_type: 'text/plain', file_data: '' };
  const { trip_id } = await phone.post('/trips/import', file);
  expect(await phone.finished(trip_id)).toMatchObject({ error_code: 'not_travel_content' });
});

test('the largest file that the app sends is taken', async () => {
  // 50 MiB are 52,428,800 bytes, which base64 turns into 69,905,068 characters. The server's limit
  // for a request has to leave room for that growth.
  const file_data = Buffer.alloc(50 * 2 ** 20).toString('base64');
  const file = { file_name: 'Rome 3 days.pdf', file_type: 'application/pdf', file_data };
  const { status } = await openPhone(server.origin).call('POST', '/trips/import', file);
  expect(status).toBe(201);
});

test('a link is read by its words and never fetched', async () => {
  let visits = 0;
  // The page says Tokyo and its address says Berlin, so a fetch would show in the count of visits
  // and perhaps in the region too.
  const site = createServer((_, answer) => {
    visits++;
    answer.end('Tokyo');
  });
  // Port 0 lets the system choose a free one, which is read from the address below.
  await new Promise<void>((resolve) => void site.listen(0, '127.0.0.1', resolve));
  const phone = openPhone(server.origin);
  const url = `http://127.0.0.1:${(site.address() as AddressInfo).port}/blog/3-days-in-berlin.html`;
  const { trip_id } = await phone.post('/trips/import_url', { url });
  const { trip_data } = await phone.finished(trip_id);
  site.close();
  expect(trip_data).toMatchObject({ post_url: url, region: expect.stringContaining('Berlin') });
  expect(visits).toBe(0);
  // This parses as a URL, so it is the check of the protocol that must refuse it.
  expect(
    (await phone.call('POST', '/trips/import_url', { url: 'file:///etc/passwd' })).status,
  ).toBe(422);
});
