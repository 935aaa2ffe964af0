/*
 * Checks where a search is centred, how its circle widens, and how details are fetched in batches.
 * A scripted backend hands out its answers in order and records the calls, so most checks compare
 * what was asked, not only what the list holds.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';

import { type RestaurantQuestion, restaurantsFor, searchCentre } from './restaurantSearch';

const SEARCH = 'GET /restaurants/search';
const DETAILS = 'POST /restaurants/batch_details';
const question: RestaurantQuestion = { location: 'Alfama', stops: [], locale: 'en' };
const found = (...ids: number[]) =>
  [200, { restaurants: ids.map((location_id) => ({ location_id, rating: 4 })) }] as const;
/**
 * The null rating is there to show that details without a value leave the rating of 4 from the
 * search alone.
 */
const details = (...ids: number[]) =>
  [
    200,
    { details: Object.fromEntries(ids.map((id) => [id, { rating: null, description: 'Fish' }])) },
  ] as const;

beforeEach(() => void jest.spyOn(console, 'warn').mockImplementation());

const at = (latitude: number, longitude: number) => ({ latitude, longitude });
test.each([
  ['between the stops', [at(38.7, -9.1), at(38.8, -9.3)], null, at(38.75, -9.2)],
  ['round a traveller who is there', [at(38.7, -9.1), at(38.8, -9.3)], at(39, -9), at(39, -9)],
  ['not round one who is at home', [at(38.7, -9.1)], at(48.8, 2.3), at(38.7, -9.1)],
  ['nowhere without stops on the map', [], at(48.8, 2.3), null],
])('the search goes %s', (_, stops, traveller, expected) => {
  const centre = searchCentre(stops, traveller);
  // Coordinates are compared loosely because a middle is computed in floating point. A null centre
  // skips that and is compared as null.
  expect(centre && [centre.latitude, centre.longitude]).toEqual(
    expected && [expect.closeTo(expected.latitude), expect.closeTo(expected.longitude)],
  );
});

// The radius doubles from 3.5 up to 28, and the next step stops at 50 instead of 56. The same two
// restaurants in another order count as nothing new.
test.each([
  [
    'to the last',
    [found(1), found(1, 2), found(3), found(4), found(5), found(6)],
    [3.5, 7, 14, 28, 50],
  ],
  ['until nothing new comes', [found(1, 2), found(2, 1), found(3)], [3.5, 7]],
  ['until a search fails', [found(1), [500] as const, found(2)], [3.5, 7]],
  ['not at all without a first one', [found(), found(1)], [3.5]],
])('the circle widens %s', async (_, answers, radii) => {
  const { calls } = scriptBackend({ [SEARCH]: [...answers] });
  const list = restaurantsFor(question);
  await list.begin();
  // Grows more often than any case needs, so the list has to stop by itself.
  for (let i = 0; i < 6; i++) await list.grow();
  expect(calls.map(({ url }) => Number(url.searchParams.get('radius')))).toEqual(radii);
});

test('cards in sight get their details, also those that come into sight meanwhile', async () => {
  const { calls } = scriptBackend({
    [SEARCH]: [found(1, 2, 3, 4, 5, 6, 7, 8)],
    [DETAILS]: [details(1, 2, 3), details(6, 7), details(4, 5, 8)],
  });
  const asked = () =>
    calls.slice(1).map(({ body }) => (body as { location_ids: number[] }).location_ids);
  const list = restaurantsFor(question);
  await list.begin();
  const { items } = list.getState();
  // Not awaited, so the second look arrives while the batch of 1, 2 and 3 is under way. It
  // replaces what is wanted: 4 drops out, and 6 and 7 come next.
  const first = list.look(items.slice(0, 4));
  // The fourth has gone by before its turn came.
  await Promise.all([first, list.look(items.slice(5, 7))]);
  expect(asked()).toEqual([
    [1, 2, 3],
    [6, 7],
  ]);
  // The first call marks 4, 5 and 8 as loading before it waits, so the second finds nothing
  // missing and asks for nothing.
  await Promise.all([list.loadAll(), list.loadAll()]);
  expect(asked().slice(2)).toEqual([[4, 5, 8]]);
  for (const restaurant of list.getState().items)
    expect(restaurant).toMatchObject({ rating: 4, description: 'Fish', details_loading: false });
});

test('details that don’t come are asked for three times, and again with another network', async () => {
  const { calls } = scriptBackend({
    [SEARCH]: [found(1, 2)],
    [DETAILS]: [details(1), ...Array(2).fill('lost'), details(2)],
  });
  const list = restaurantsFor(question);
  await list.begin();
  for (let i = 0; i < 5; i++) await list.look(list.getState().items);
  // One search and three requests for details. The first brings only restaurant 1, the next two
  // for restaurant 2 are lost, and the last two looks ask for nothing as its tries are used up.
  expect(calls).toHaveLength(4);
  // Clears the tries and wants again what was last in sight, so restaurant 2 gets the fourth
  // answer.
  await list.lookAgain();
  expect(list.getState().items[1]).toMatchObject({ description: 'Fish' });
});
