import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer({ planSeconds: 0.05 });
});
afterAll(() => server.close());

const text = (words: string) => Buffer.from(words).toString('base64');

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

test('a link is read by its words and never fetched', async () => {
  let visits = 0;
  const site = createServer((_, answer) => {
    visits++;
    answer.end('Tokyo');
  });
  await new Promise<void>((resolve) => void site.listen(0, '127.0.0.1', resolve));
  const phone = openPhone(server.origin);
  const url = `http://127.0.0.1:${(site.address() as AddressInfo).port}/blog/3-days-in-berlin.html`;
  const { trip_id } = await phone.post('/trips/import_url', { url });
  const { trip_data } = await phone.finished(trip_id);
  site.close();
  expect(trip_data).toMatchObject({ post_url: url, region: expect.stringContaining('Berlin') });
  expect(visits).toBe(0);
  expect(
    (await phone.call('POST', '/trips/import_url', { url: 'file:///etc/passwd' })).status,
  ).toBe(422);
});
