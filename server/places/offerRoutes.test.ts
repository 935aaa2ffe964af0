/*
 * Tests the searches for activities and restaurants over HTTP, against one server that is started
 * before the first test and closed after the last. The tests open phones of their own, and some
 * become guests and plan a trip first, because the account and its trips change what a search
 * returns. Expected titles, such as Belém Tower, come from the guide's data, so a change there can
 * break a test while the routes still work.
 */
import type { Activity } from '../../src/records/activity';
import { cityOf } from '../planner/guide/places';
import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

const BELEM = 'latitude=38.6916&longitude=-9.216';

test('activities near a place are those that are open on the day, page after page', async () => {
  const phone = openPhone(server.origin);
  await phone.beGuest();
  // Collects all pages. start counts from 1, so after ten titles the next request asks for
  // start=11. The loop ends only when the titles add up to total_count exactly.
  const titlesOn = async (date: string) => {
    const titles: string[] = [];
    for (;;) {
      const { activities, total_count } = await phone.get(
        `/activities/search?${BELEM}&start_date=${date}&start=${titles.length + 1}&count=10`,
      );
      titles.push(...activities.map(({ title }: { title: string }) => title));
      if (titles.length === total_count) return titles;
    }
  };
  // 10 May 2027 is a Monday, the day on which the tower must be missing.
  const [monday, tuesday] = [await titlesOn('2027-05-10'), await titlesOn('2027-05-11')];
  expect(tuesday[0]).toBe('Belém Tower');
  // No title may come twice, as it would if pages overlapped.
  expect(new Set(tuesday).size).toBe(tuesday.length);
  // With ten to a page, this makes sure that a second page was really read.
  expect(tuesday.length).toBeGreaterThan(10);
  expect(monday).not.toContain('Belém Tower');

  await phone.call('PATCH', '/profile', { user: { preferred_currency: 'EUR' } });
  const { activities } = await phone.get(
    `/activities/search?${BELEM}&start_date=2027-05-11&count=1&locale=fr`,
  );
  // \s also matches the no-break space that French formatting puts before the sign.
  expect(activities[0].price.formatted).toMatch(/^≈ \d+\s€$/);

  // A point in the open South Pacific, farther from any city than people go for a day.
  const lost = '/activities/search?latitude=-40&longitude=-120&start_date=2027-05-10';
  expect((await phone.call('GET', lost)).body.error_type).toBe('location_too_far');
});

test('who comes with children is offered no bars', async () => {
  const phone = openPhone(server.origin);
  await phone.beGuest();
  const titles = async () => {
    const { activities } = await phone.get(
      '/activities/search?latitude=38.713&longitude=-9.145&count=60',
    );
    return (activities as Activity[]).map(({ title }) => title);
  };
  await phone.plan('Lisbon, 3 days, as a couple');
  // The bar has to be offered here first, or its absence after the next plan would prove nothing.
  expect(await titles()).toContain('Bairro Alto after dark');
  await phone.plan('5 days in Lisbon with our children of 6 and 9');
  expect(await titles()).not.toContain('Bairro Alto after dark');
  // Shows that the list is not just empty.
  expect(await titles()).toContain('São Jorge Castle');
});

test('a day of a trip offers what its traveller can reach, a search of their own everything', async () => {
  const phone = openPhone(server.origin);
  await phone.beGuest();
  const { user_trip_preference: trip } = await phone.plan('Lisbon, 3 days, with a wheelchair');
  const titles = async (more = '') => {
    const { activities } = await phone.get(`/activities/search?location=Lisbon&count=60${more}`);
    return (activities as Activity[]).map(({ title }) => title);
  };
  // Only the trip_id brings the wheelchair into the search; the same search without it below still
  // offers the castle.
  const onTrip = await titles(`&trip_id=${trip.id}`);
  expect(onTrip).toContain('Jerónimos Monastery');
  expect(onTrip).not.toContain('São Jorge Castle');
  expect(await titles()).toContain('São Jorge Castle');
});

test('a form may name only the place, and an order', async () => {
  const phone = openPhone(server.origin);
  const pricesOf = async (sort: string) => {
    const { activities } = await phone.get(`/activities/search?location=Rom&sort=${sort}&count=20`);
    // Reads the first run of digits, so "≈ 12 €" counts as 12.
    return (activities as Activity[]).map(({ price }) => Number(price!.formatted!.match(/\d+/)));
  };
  const rising = await pricesOf('PRICE_LOW_TO_HIGH');
  expect(rising.length).toBeGreaterThan(10);
  expect(rising).toEqual(rising.toSorted((a, b) => a - b));
  // Holds only while at most 20 activities are found: with more, the two orders would show
  // different ends of the list. Equal prices do no harm, since just the numbers are compared.
  expect(await pricesOf('PRICE_HIGH_TO_LOW')).toEqual(rising.toReversed());
});

test('a wider search for restaurants finds the nearer ones first; details say when they are closed', async () => {
  const phone = openPhone(server.origin);
  await phone.beGuest();
  const search = async (radius: number) =>
    (await phone.get(`/restaurants/search?${BELEM}&radius=${radius}`)).restaurants;
  const [near, far] = [await search(3.5), await search(14)];
  expect(near.length).toBeGreaterThan(0);
  // Both lists are sorted by distance, so the smaller circle must be the beginning of the larger
  // one.
  expect(far.slice(0, near.length)).toEqual(near);
  const ramiro = far.find(({ name }: { name: string }) => name === 'Cervejaria Ramiro');
  const { details } = await phone.post('/restaurants/batch_details', {
    location_ids: [ramiro.location_id, 1],
  });
  expect(details).toMatchObject({
    [ramiro.location_id]: { description: expect.stringMatching(/^Closed on Mondays\./) },
    1: { error: 'Restaurant not found' },
  });
});

test.each([
  ['コロッセオ', 'Italienisches', 'Rome'],
  ['Trastevere, Rome', '', 'Rome'],
  ['Chinatown, Singapore', '', 'Singapore'],
  ['Bahnhof Termini in Rom', '', 'Rome'],
])('tables around %s are in its city', async (location, cuisine, city) => {
  const { restaurants } = await openPhone(server.origin).post('/restaurants/search', {
    location,
    cuisine,
  });
  // Looks only at the first restaurant, which is the nearest one.
  expect(cityOf(restaurants[0].location_id)?.city).toBe(city);
});
