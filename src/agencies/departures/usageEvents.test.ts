import { scriptBackend } from '@/core/client/scriptedBackend';
import { storedValue } from '@/core/tools/stored';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import type { DepartureUsageEvent } from '@/records/departure';

import {
  markAgencyTrip,
  OPENED_THROTTLE_MS,
  recordAgencyTripDownloaded,
  recordAgencyTripOpened,
  recordUsage,
} from './usageEvents';

const queue = storedValue<DepartureUsageEvent[]>({
  key: '@agency_departure_usage_queue',
  read: (events) => events as DepartureUsageEvent[],
});
const waiting = async () => (await queue.get()) ?? [];
const USAGE = 'POST /api/mobile/departure_usage.json';

beforeEach(async () => {
  await queue.remove();
  setNetwork({ connected: false });
});

test('what was noted offline goes a hundred at a time, and only what was taken is gone', async () => {
  await Promise.all(Array.from({ length: 150 }, () => recordUsage(1, 'extra_click')));
  const keys = (await waiting()).map(({ client_key }) => client_key);
  expect(new Set(keys).size).toBe(150);

  setNetwork({ connected: true });
  const { calls } = scriptBackend({
    [USAGE]: [
      [200, { acknowledged: keys.slice(0, 60) }],
      [200, { acknowledged: keys.slice(60, 149) }],
      [200, {}],
    ],
  });
  await recordUsage(1, 'viator_click');
  const sent = calls.map(({ body }) => (body as { events: DepartureUsageEvent[] }).events);
  expect(sent.map(({ length }) => length)).toEqual([100, 91, 2]);
  expect(sent[1][0].client_key).toBe(keys[60]);
  expect(await waiting()).toHaveLength(2);
});

test('the oldest go when there are more than five hundred', async () => {
  await queue.set(
    Array.from({ length: 500 }, (_, i) => ({ client_key: `${i}` }) as DepartureUsageEvent),
  );
  await recordUsage(1, 'extra_click');
  const left = await waiting();
  expect([left.length, left[0].client_key]).toEqual([500, '1']);
});

test('a trip that is opened again soon counts once, and only agencies’ downloads count', async () => {
  await Promise.all([recordAgencyTripOpened(5), recordAgencyTripOpened(5)]);
  await clock.advance(OPENED_THROTTLE_MS - 1000);
  await recordAgencyTripOpened(5);
  await recordAgencyTripDownloaded(6);
  expect(await waiting()).toHaveLength(1);
  await clock.advance(1000);
  await recordAgencyTripOpened(5);
  await markAgencyTrip(6);
  await recordAgencyTripDownloaded(6);
  expect((await waiting()).map(({ kind }) => kind)).toEqual([
    'opened',
    'opened',
    'offline_downloaded',
  ]);
});
