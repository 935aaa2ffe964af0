/*
 * Tests the flight routes over HTTP against one running server that all tests here share. They
 * check that the date strip agrees with the search list, that bad criteria are refused in the
 * caller's language, and that a position leads to an airport.
 */
import type { DatePriceEntry, DatePrices, FlightOffer } from '../../../src/records/flightOffer';
import type { RunningServer } from '../../startServer';
import { openPhone, startTestServer } from '../../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

const dayFrom = (days: number) =>
  new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10);

test('the price of a day in the strip is the cheapest in its list', async () => {
  const phone = openPhone(server.origin);
  await phone.beGuest();
  // The currency is taken from the account and not from the query, so it has to be set before the
  // searches.
  await phone.call('PATCH', '/profile', { user: { preferred_currency: 'JPY' } });
  const asked = {
    start_location: 'London',
    end_location: 'ローマ',
    start_date: dayFrom(1),
    end_date: dayFrom(5),
    adults: '2',
    children_ages: '5,13',
    one_way: 'false',
  };
  const strip = async (): Promise<DatePrices> =>
    phone.get(`/flights/date_prices?${new URLSearchParams(asked)}`);
  const first = await strip();
  expect(first.complete).toBe(false);
  expect(first.dates.map(({ status }) => status)).toContain('pending');
  // The server remembers the question from the first call, so the same one now comes back with
  // every day known.
  const { complete, dates } = await strip();
  expect(complete).toBe(true);
  expect(dates).toHaveLength(7);
  // Three days before tomorrow would be in the past, so the strip is moved to begin today and
  // still has seven days.
  expect(dates[0].date >= dayFrom(0)).toBe(true);
  const listed = async ({ search }: DatePriceEntry) => {
    // The entry's own start and end dates override those asked for, just as when somebody picks
    // that day in the strip.
    const { flights } = await phone.get(
      `/flights/search?${new URLSearchParams({ ...asked, ...search })}`,
    );
    return flights as FlightOffer[];
  };
  const prices = new Set<number>();
  for (const entry of dates.filter(({ status }) => status === 'ready')) {
    const offers = await listed(entry);
    expect(entry.price).toBe(Math.min(...offers.map(({ price }) => price.total)));
    expect(offers[0].price.currency).toBe('JPY');
    prices.add(entry.price!);
  }
  // Guards against a strip that repeats one price: at least five of the seven days must differ.
  expect(prices.size).toBeGreaterThan(4);
});

// In turn: an unknown place, two airports too near each other, a start in the past, and a way back
// on day 2 before the way out on day 9.
test.each([
  [{ end_location: 'Atlantis' }, /Atlantis.*Flughafen/],
  [{ end_location: 'LGW' }, /nah/],
  [{ start_date: '2020-01-01' }, /ab heute/],
  [{ end_date: dayFrom(2) }, /ab heute/],
])('%o is refused in the traveller’s language', async (change, words) => {
  const asked = {
    start_location: 'LHR',
    end_location: 'Rom',
    start_date: dayFrom(9),
    locale: 'de',
    ...change,
  };
  const { status, body } = await openPhone(server.origin).call(
    'GET',
    `/flights/search?${new URLSearchParams(asked)}`,
  );
  expect([status, body.error]).toEqual([422, expect.stringMatching(words)]);
});

test('the airport of a position is one that people fly from', async () => {
  const phone = openPhone(server.origin);
  const near = (place: string) => phone.call('GET', `/flights/nearest_airport?${place}`);
  expect((await near('latitude=51.507&longitude=-0.128')).body).toMatchObject({
    airport_code: 'LHR',
    city_name: 'London',
  });
  expect((await near('latitude=-40&longitude=-120')).status).toBe(404);
});
