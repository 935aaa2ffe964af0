/*
 * Checks how the loader of featured trips deals with a change of language, repeated failures and a
 * missing network, and how long it waits between tries. Answers, network and time are all
 * scripted: requests get the listed answers in order, and waits pass when the test advances the
 * clock.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { setLocale } from '@/core/texts/texts';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import {
  clearFeaturedTripsCache,
  getCachedFeaturedTrips,
} from '@/trips/copies/caches/featuredTripsCache';

import { calculateBackoffDelay, featuredTripsLoader } from './featuredTripsLoader';

jest.spyOn(console, 'warn').mockImplementation(() => {});

const PATH = 'GET /api/featured_trips';
/**
 * The empty second entry has none of the fields of a trip; the tests expect it to be dropped.
 */
const answer = (name: string) =>
  [
    200,
    {
      featured_trips: [{ id: 1, trip: { name }, preference: { share_token: 'a' }, photos: [] }, {}],
      display_currency: 'EUR',
    },
  ] as const;
const namesIn = ({ store }: ReturnType<typeof featuredTripsLoader>) =>
  store.state.trips.map(({ trip }) => trip.name);

// Language, network and cache outlive a test, and the tests below change them.
beforeEach(async () => {
  setLocale('en');
  setNetwork({ connected: true });
  await clearFeaturedTripsCache();
});

test('a late answer in the former language is neither shown nor kept', async () => {
  let answerLate = (_: ReturnType<typeof answer>) => {};
  const late = new Promise<ReturnType<typeof answer>>((done) => (answerLate = done));
  scriptBackend({ [PATH]: [late, answer('Lissabon')] });
  const loader = featuredTripsLoader();
  const first = loader.load();
  // Lets the first request go out while the language is still English.
  await clock.advance(0);
  setLocale('de');
  await loader.load();
  answerLate(answer('Lisbon'));
  await first;
  expect(namesIn(loader)).toEqual(['Lissabon']);
  expect(await getCachedFeaturedTrips('en')).toBeNull();
  // One and not two: the empty entry isn't kept either.
  expect(await getCachedFeaturedTrips('de', { currency: 'EUR' })).toHaveLength(1);
});

test('a failure is tried four more times before it is shown, and a retry starts afresh', async () => {
  const failed = [500] as const;
  const { calls } = scriptBackend({
    [PATH]: [failed, failed, failed, failed, failed, answer('Lisbon')],
  });
  const loader = featuredTripsLoader();
  void loader.load();
  // The first wait is at least 750 ms, so after 700 there has been one call.
  await clock.advance(700);
  expect([calls.length, loader.store.state.loading]).toEqual([1, true]);
  // At 6.7 seconds the fourth retry is still ahead: even the shortest waits add up to 11.25.
  await clock.advance(6000);
  expect(loader.store.state.loading).toBe(true);
  // Now 20.7 seconds have passed, more than the 18.75 that the longest four waits take together.
  await clock.advance(14_000);
  expect(calls).toHaveLength(5);
  expect(loader.store.state).toMatchObject({
    loading: false,
    error: expect.stringMatching(/^Velmora isn’t working/),
  });
  await loader.reload();
  expect(loader.store.state).toMatchObject({ loading: false, error: null });
  expect(namesIn(loader)).toEqual(['Lisbon']);
});

test('without a network the kept copy shows for half an hour, and nothing is asked', async () => {
  scriptBackend({ [PATH]: answer('Lisbon') });
  await featuredTripsLoader().load();

  setNetwork({ connected: false });
  // A new script without answers, whose `calls` shows that neither loader asks for anything.
  const { calls } = scriptBackend();
  const loader = featuredTripsLoader();
  await loader.load();
  expect(loader.store.state).toMatchObject({ loading: false, offline: false });
  expect(namesIn(loader)).toEqual(['Lisbon']);

  // Exactly thirty minutes, at which the copy no longer counts. A new loader is needed, as the
  // earlier one still holds its trips.
  await clock.advance(1_800_000);
  const later = featuredTripsLoader();
  await later.load();
  expect(later.store.state).toMatchObject({ trips: [], offline: true, error: null });
  expect(calls).toHaveLength(0);
});

test('the waits double, a quarter more or less', () => {
  expect([0, 1, 2, 3].map((retry) => calculateBackoffDelay(retry, 0.5))).toEqual([
    1000, 2000, 4000, 8000,
  ]);
  // A chance of 0.5 leaves the wait as it is; 0 and 1 are the ends, 1000 less or more 250.
  expect([0, 1].map((chance) => calculateBackoffDelay(0, chance))).toEqual([750, 1250]);
});
