import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer({ planSeconds: 0.05 });
});
afterAll(() => server.close());

const BOOKING = `Your stay at Hotel Artemide in Rome is confirmed
Booking number: 4711-ABC
Check-in: 3 May 2031
Check-out: 6 May 2031`;
const file = (file_name: string, file_type: string, content: string) => ({
  file_name,
  file_type,
  file_data: Buffer.from(content).toString('base64'),
});

test.each([
  ['import_text', { text: BOOKING }, 'Hotel Artemide.txt', 'text/plain; charset=utf-8', 'inline'],
  ['import', file('Rome.pdf', 'application/pdf', '%PDF'), 'Rome.pdf', 'application/pdf', 'inline'],
  // A page could do anything in the traveller's name.
  [
    'import',
    file('Rome.html', 'text/html', '<b>2 days in Rome</b>'),
    'Rome.html',
    'application/octet-stream',
    'attachment',
  ],
])('%s keeps what was booked with the trip: %j', async (path, body, filename, type, shown) => {
  const phone = openPhone(server.origin);
  await phone.beGuest();
  const { trip_id } = await phone.post(`/trips/${path}`, body);
  const { user_trip_preference: trip } = await phone.finished(trip_id);
  expect(trip.booking_documents).toMatchObject([{ filename, source_type: 'upload' }]);
  // As a browser asks that knows no login.
  const headers = { Accept: 'text/html', 'Sec-Fetch-Mode': 'navigate' };
  const answer = await fetch(server.origin + trip.booking_documents[0].file_url, { headers });
  expect(answer.headers.get('Content-Type')).toBe(type);
  expect(answer.headers.get('Content-Disposition')).toContain(shown);

  await phone.call('DELETE', `/users/${trip.user_id}/user_trip_preferences/${trip.id}`);
  expect((await fetch(answer.url)).status).toBe(404);
  expect((await phone.get(`/trips/${trip_id}`)).booking_documents).toEqual([]);
});
