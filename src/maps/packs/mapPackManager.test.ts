import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';
import { phoneTime } from '@/platform/clock/phoneTime';
import { kv } from '@/platform/storage/kv';
import { testPacks } from '@/platform/map/offlineMaps.node';
import { setNetwork } from '@/platform/network/network.node';

import type { MapPackProgress } from './downloadTripMap';
import { mapPackManager as maps } from './mapPackManager';

jest.spyOn(console, 'warn').mockImplementation(() => {});

const STYLE = 'GET /map/style.json';
const trip = (id: number) => ({ id, type: 'user_trip' }) as const;
const town = { stops: [{ latitude: 38.71, longitude: -9.14 }] };
const far = { stops: [...town.stops, { latitude: 55.75, longitude: 37.62 }] };
const finish = testPacks.onCreate;
const kinds = () => testPacks.all.map(({ metadata }) => `${metadata.tripId} ${metadata.kind}`);

beforeEach(async () => {
  testPacks.onCreate = finish;
  scriptBackend({ [STYLE]: [200, { layers: [] }] });
  await maps.clearAll();
});

test('a map is complete with all its regions and both styles', async () => {
  const heard: MapPackProgress[] = [];
  const record = await maps.downloadMapPack(trip(1), far, { onProgress: (p) => heard.push(p) });
  expect(kinds()).toEqual(['1 overview', '1 street', '1 street', '1 overview']);
  const ids = testPacks.all.map(({ id }) => id);
  expect(record).toMatchObject({ status: 'complete', progress: 100, packIds: ids });
  // All of the first pack, the tiles of the next two, and the letters of the dark style.
  expect(record.size).toBe(10 + 7 + 7 + 3);
  const percentages = heard.map(({ percentage }) => percentage);
  expect(percentages).toEqual([...percentages].sort((a, b) => a - b));
  expect(heard.at(-1)).toEqual({
    percentage: 100,
    completedResources: 0,
    totalResources: 0,
    completedSize: 27,
  });
  expect(await maps.getMapPack(trip(1))).toEqual(record);
  expect(await maps.getCachedStyle(trip(1), true)).toEqual({ layers: [] });
  expect(await maps.getCachedStyle(trip(2))).toBeNull();
});

test('trips wait for each other, and a second call for a trip joins the first', async () => {
  testPacks.onCreate = () => undefined;
  const first = maps.downloadMapPack(trip(1), town);
  const again = maps.downloadMapPack(trip(1), far);
  const second = maps.downloadMapPack(trip(2), town);
  const topUp = maps.topUpAround(trip(2), { latitude: 10, longitude: 10 });
  await clock.advance(0);
  expect(kinds()).toEqual(['1 overview']);
  testPacks.onCreate = finish;
  testPacks.all[0].report({ state: 'complete' });
  expect(await again).toBe(await first);
  expect((await second).regions).toHaveLength(1);
  expect(await topUp).toBe('added');
  expect((await maps.getMapPack(trip(2)))?.regions).toHaveLength(2);
  expect(await maps.topUpAround(trip(2), { latitude: 10, longitude: 10 })).toBe('covered');
  expect(await maps.topUpAround(trip(3), { latitude: 10, longitude: 10 })).toBe('missing');
});

test('a region that stands still is tried three times, then the map is given up', async () => {
  let attempts = 0;
  testPacks.onCreate = () => attempts++;
  const failure = maps.downloadMapPack(trip(1), town).catch((error: Error) => error.message);
  for (const [ms, expected] of [
    [0, 1],
    [90_000, 1],
    [12_500, 2],
    [104_500, 3],
    [101_000, 3],
  ]) {
    await clock.advance(ms);
    expect(attempts).toBe(expected);
  }
  expect(await failure).toBe('Map download stalled');
  expect(await maps.getMapPack(trip(1))).toMatchObject({
    status: 'error',
    packIds: [],
    errorMessage: 'Map download stalled',
  });
  expect([testPacks.all, await maps.getCachedStyle(trip(1))]).toEqual([[], null]);
});

test('who was in another app for long finds the download where it was', async () => {
  let attempts = 0;
  testPacks.onCreate = () => attempts++;
  const map = maps.downloadMapPack(trip(1), town);
  await clock.advance(10_000);
  const away = jest.spyOn(phoneTime, 'running').mockReturnValue(600_000);
  await clock.advance(10_000);
  expect(attempts).toBe(1);
  testPacks.onCreate = finish;
  testPacks.all[0].report({ state: 'complete' });
  expect((await map).status).toBe('complete');
  away.mockRestore();
});

test('without a network a map waits, however long, and goes on with it', async () => {
  let attempts = 0;
  testPacks.onCreate = () => attempts++;
  const map = maps.downloadMapPack(trip(1), town);
  await clock.advance(0);
  setNetwork({ connected: false });
  await clock.advance(600_000);
  expect(attempts).toBe(1);
  setNetwork({ connected: true });
  testPacks.onCreate = finish;
  testPacks.all[0].report({ state: 'complete' });
  expect((await map).status).toBe('complete');
});

test('a region that cannot begin without a network begins with it', async () => {
  setNetwork({ connected: false });
  testPacks.onCreate = () => Promise.reject(new Error('no network'));
  const map = maps.downloadMapPack(trip(1), town);
  await clock.advance(600_000);
  testPacks.onCreate = finish;
  setNetwork({ connected: true });
  expect((await map).status).toBe('complete');
});

test.each([
  ['removed', () => maps.deleteMapPack(trip(1)), null],
  ['cleared with all others', () => maps.clearAll(), null],
])('the map of a trip that was %s does not come back from a running download', async (_, end) => {
  await maps.downloadMapPack(trip(2), town);
  testPacks.onCreate = () => undefined;
  const aborted = maps.downloadMapPack(trip(1), town).catch((error: Error) => error.name);
  await clock.advance(0);
  await end();
  testPacks.onCreate = finish;
  const next = maps.downloadMapPack(trip(3), town);
  expect(await aborted).toBe('AbortError');
  await next;
  expect(await maps.getMapPack(trip(1))).toBeNull();
  expect(kinds().filter((kind) => kind.startsWith('1'))).toEqual([]);
  expect((await maps.getMapPack(trip(3)))?.status).toBe('complete');
});

test('a cancelled download leaves no packs behind, wherever it was', async () => {
  const stopper = new AbortController();
  testPacks.onCreate = () => stopper.abort();
  const { signal } = stopper;
  await expect(maps.downloadMapPack(trip(1), town, { signal })).rejects.toThrow('aborted');
  await clock.advance(0);
  expect(testPacks.all).toEqual([]);
  expect(await maps.getMapPack(trip(1))).toMatchObject({ status: 'error' });
  await expect(maps.downloadMapPack(trip(4), town, { signal })).rejects.toThrow('aborted');
  expect(await maps.getMapPack(trip(4))).toBeNull();
});

test('a map stays until the one that replaces it is whole', async () => {
  const before = await maps.downloadMapPack(trip(1), town);
  const stopper = new AbortController();
  testPacks.onCreate = () => stopper.abort();
  const cancelled = maps.downloadMapPack(trip(1), far, { signal: stopper.signal });
  await expect(cancelled).rejects.toThrow('aborted');
  expect(await maps.getMapPack(trip(1))).toEqual(before);
  expect(testPacks.all.map(({ id }) => id)).toEqual(before.packIds);

  testPacks.onCreate = finish;
  const { packIds } = await maps.downloadMapPack(trip(1), far);
  expect(testPacks.all.map(({ id }) => id)).toEqual(packIds);
  expect((await maps.getMapPack(trip(1)))?.regions).toHaveLength(3);
});

test('a map without a style is none, but that of an earlier time will do', async () => {
  await kv.remove('offline_map_style:light');
  scriptBackend({ [STYLE]: [503] });
  await expect(maps.downloadMapPack(trip(1), town)).rejects.toThrow('map style');
  expect(await maps.getMapPack(trip(1))).toMatchObject({ status: 'error' });
  await kv.set('offline_map_style:light', '{"layers":["old"]}');
  const { packIds: ids } = await maps.downloadMapPack(trip(1), town);
  expect(ids).toHaveLength(1);
  expect(await maps.getCachedStyle(trip(1))).toEqual({ layers: ['old'] });
});
