/*
 * Saves one trip whose photo is lost on the way, then changes the network and moves the clock to
 * see when completeCopies fetches the photo. The lacks field of the trip cache tells whether a
 * copy is whole, and names() of the latest script tells what was asked for since. The copies and
 * the running watcher outlast a test, so both are ended after each one.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import { tripCache } from '@/trips/copies/tripCache';

import { completeCopies } from './completeCopies';
import { downloadManager } from './download/downloadManager';
import { startTripDownload } from './download/tripDownloads';

jest.spyOn(console, 'warn').mockImplementation(() => {});

const mine = { id: 7, type: 'user_trip' } as const;
const photo = { url: 'https://img.example/1.jpg' };
const day = { id: 1, day_index: 1, destinations: [{ id: 3, photos_with_attribution: [photo] }] };
const answers = {
  'GET /users/1/user_trip_preferences/7': [200, { ...mine, user_id: 1, day_itineraries: [day] }],
  'GET /user_day_itineraries/1': [200, day],
  'GET /api/mobile/users/1/user_trip_preferences/7/styled_maps': [200, {}],
} as const;

const lacks = async () => (await tripCache.getTripCacheInfo(mine)).lacks;
/**
 * The default is the settling time after a network change. Advancing by 0 many times lets the
 * chain of awaited steps behind a due timer run to its end.
 */
async function pass(ms = 5000): Promise<void> {
  await clock.advance(ms);
  for (let i = 0; i < 200; i++) await clock.advance(0);
}

const wifi = { connected: true, wifi: true, metered: false };
const mobile = { connected: true, wifi: false, metered: true };

let stop: () => void;
afterEach(async () => {
  stop();
  await downloadManager.clearAll();
});

test.each([
  ['on Wi-Fi waits for it', wifi, ['photos']],
  ['on mobile data is completed there', mobile, []],
])('what was saved %s', async (_, savedOn, afterMobile) => {
  session.store.setState({ user: { id: 1 } });
  setNetwork(savedOn);
  scriptBackend({ ...answers, 'GET /1.jpg': 'lost' });
  await startTripDownload({ ...mine, userId: 1 });
  expect(await lacks()).toEqual(['photos']);

  setNetwork({ connected: false });
  stop = completeCopies();
  await pass();
  const { names } = scriptBackend({ ...answers, 'GET /1.jpg': [200, 'photo'] });
  // Offline for ten minutes, which also outlasts the pause that an attempt in the test before may
  // have left.
  await pass(600_000);
  expect(names()).toEqual([]);
  setNetwork(mobile);
  await pass();
  // A copy saved on Wi-Fi isn't tried here. Such a refusal doesn't count as an attempt, so Wi-Fi
  // brings the photo after five seconds.
  expect(await lacks()).toEqual(afterMobile);
  setNetwork(wifi);
  await pass();
  expect(await lacks()).toEqual([]);
});

test('what fails on a good network is tried again there, ever more rarely', async () => {
  session.store.setState({ user: { id: 1 } });
  setNetwork(wifi);
  const { names } = scriptBackend({ ...answers, 'GET /1.jpg': 'lost' });
  stop = completeCopies();
  await pass(600_000);
  await startTripDownload({ ...mine, userId: 1 });
  const saved = names().length;
  await pass();
  expect(names()).toHaveLength(saved);
  await pass(600_000);
  const tried = names().length;
  expect(tried).toBeGreaterThan(saved);
  expect(await lacks()).toEqual(['photos']);

  scriptBackend({ ...answers, 'GET /1.jpg': [200, 'photo'] });
  // The attempt ten minutes after the save failed and doubled the pause to twenty. Ten more are
  // too few; the next ten reach it.
  await pass(600_000);
  expect(await lacks()).toEqual(['photos']);
  await pass(600_000);
  expect(await lacks()).toEqual([]);
});
