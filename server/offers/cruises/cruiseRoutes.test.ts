/*
 * Follows one search for cruises through its life on a running server, by moving the server's
 * clock instead of waiting. The steps build on each other: later ones compare with the scrape and
 * the sailings found earlier, so their order matters.
 */
import { CRUISE_LINES, type CruiseLineKey } from '../../../src/records/cruiseLines';
import type { CruiseSailingsResponse } from '../../../src/records/cruiseSailing';
import type { RunningServer } from '../../startServer';
import { openPhone, startTestServer } from '../../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

const SECOND = 1000;

test('prices of cruises come late, grow old and are asked for again', async () => {
  const phone = openPhone(server.origin);
  const letPass = (ms: number) => phone.post('/dev/clock', { addMs: ms });
  // Next year, so that the dates asked for lie ahead whenever the test is run.
  const year = new Date().getFullYear() + 1;
  const asked = `start_date=${year}-07-01&end_date=${year}-07-31&min_nights=3&max_nights=7`;
  const search = (more = ''): Promise<CruiseSailingsResponse> =>
    phone.get(`/cruise_sailings?${asked}&destination_codes%5B%5D=ALCAN${more}`);
  const statusOf = async ({ scrape }: CruiseSailingsResponse) =>
    (await phone.get(`/cruise_scrapes/${scrape!.id}`)).scrape.status;

  const first = await search();
  expect(first).toMatchObject({ sailings: [], scrape: { status: 'pending' } });
  await letPass(4 * SECOND);
  expect(await statusOf(first)).toBe('running');
  // Twelve seconds in all since the search: it was still running after four.
  await letPass(8 * SECOND);
  expect(await statusOf(first)).toBe('succeeded');

  // Asking again soon finds the same scrape, now with its results, and starts no new one.
  const found = await search();
  expect(found.scrape).toEqual({ id: first.scrape!.id, status: 'succeeded' });
  expect(new Set(found.sailings.map(({ cruise_line }) => cruise_line)).size).toBe(6);
  for (const { cruise_line, sail_date, booking_url, ports } of found.sailings) {
    expect(sail_date).toMatch(`${year}-07`);
    expect(ports).toContainEqual({ day: 4, name: 'Juneau, Alaska' });
    const { host } = CRUISE_LINES[cruise_line as CruiseLineKey];
    expect(new URL(booking_url!).host).toBe(`www.${host}`);
  }

  // A day later the results count as old. They are still shown while a new scrape is pending.
  await letPass(24 * 3600 * SECOND);
  const old = await search();
  expect(old).toMatchObject({ sailings: found.sailings, scrape: { status: 'pending' } });
  // A retry starts afresh even though the scrape before it hasn't finished.
  const again = await search('&retry=1');
  expect(again.scrape!.id).not.toBe(old.scrape!.id);
});
