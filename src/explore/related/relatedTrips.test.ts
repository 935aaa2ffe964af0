import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';

import {
  MAX_POLL_DURATION,
  POLL_INTERVAL,
  type RelatedTripsUpdate,
  subscribeRelatedTrips,
} from './relatedTrips';

const CALL = 'GET /trips/7/relevant_trips_status';
const trips = [{ id: 1, no_of_days: 3, region: 'Lisbon' }];
const searching = [200, { trips: [], complete: false }] as const;

function listen() {
  const heard: RelatedTripsUpdate[] = [];
  return { heard, leave: subscribeRelatedTrips(7, (update) => heard.push(update)) };
}

test('all cards of a trip share one search, which ends when it is complete', async () => {
  const { calls } = scriptBackend({ [CALL]: [searching, [200, { trips, complete: true }]] });
  const first = listen();
  await clock.advance(0);
  const second = listen();
  expect(second.heard).toEqual([{ trips: [], complete: false, polling: true }]);
  await clock.advance(POLL_INTERVAL);
  for (const { heard } of [first, second])
    expect(heard.at(-1)).toEqual({ trips, complete: true, polling: false });
  await clock.advance(POLL_INTERVAL);
  expect(calls).toHaveLength(2);
  // Whoever has no account reads them in the language of the app, too.
  expect(calls[0].url.searchParams.get('locale')).toBe('en');
});

test('a search ends with a failure, after five minutes, and when nobody listens', async () => {
  const { calls } = scriptBackend({ [CALL]: [[500], ...Array(40).fill(searching)] });
  const failed = listen();
  await clock.advance(0);
  expect(failed.heard).toEqual([{ error: true }]);

  const { heard, leave } = listen();
  for (let time = 0; time <= MAX_POLL_DURATION; time += POLL_INTERVAL)
    await clock.advance(POLL_INTERVAL);
  expect(heard.at(-1)).toMatchObject({ polling: false });
  expect(heard).toHaveLength(calls.length - 1);
  leave();

  const left = listen();
  left.leave();
  await clock.advance(POLL_INTERVAL);
  expect(left.heard).toEqual([]);
});
