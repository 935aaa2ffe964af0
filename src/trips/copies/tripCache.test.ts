/*
 * Checks that saved trips survive on the phone: a save cut off at any step, a full disk, a day
 * changed during a download, and copies that still lie under keys. The tests go through tripCache
 * and look at the files or keys beneath it where that matters. Some replace functions on the
 * shared `files` object to make them fail, and these have to be put back before the copies are
 * cleared.
 */
import { files } from '@/platform/files/files';
import { kv } from '@/platform/storage/kv';
import type { DayItinerary, Trip, TripKind } from '@/records/trip';

import { tripCache } from './tripCache';

/**
 * A copy of the object, so it still holds the true functions after a test has replaced some on
 * `files`.
 */
const phone = { ...files };
afterEach(async () => {
  // Has to come first, since clearAll would otherwise run into functions that still throw.
  Object.assign(files, phone);
  await tripCache.clearAll();
});
jest.spyOn(console, 'warn').mockImplementation(() => {});
jest.spyOn(console, 'log').mockImplementation(() => {});

const stop = (row: number, more = {}) => ({ id: row * 10, trip_day_destination_id: row, ...more });
const day = (id: number, rows: number[], more = {}): DayItinerary => ({
  id,
  day_index: id,
  destinations: rows.map((row) => stop(row)),
  ...more,
});
const mine = { id: 42, type: 'user_trip' } as const;
const trip = (more: Partial<Trip> = {}): Trip => ({ ...mine, ...more });
const rowsOf = (saved?: DayItinerary | null) =>
  saved?.destinations?.map((place) => place.trip_day_destination_id);

/** The app dies in the n-th file operation: half of it may be done, and nothing after it is. */
function dieInCall(n: number): () => boolean {
  // One count for all six functions, so n picks a step of the whole save, whichever function it
  // falls on.
  let calls = 0;
  const dying =
    <A extends unknown[], R>(run: (...given: A) => Promise<R>, half?: (...given: A) => unknown) =>
    async (...given: A): Promise<R> => {
      // Calls before the n-th run as usual. The n-th does its half, if it has one, and throws;
      // later ones throw with nothing done.
      if (++calls < n) return run(...given);
      if (calls === n) await half?.(...given);
      throw new Error('killed');
    };
  Object.assign(files, {
    info: dying(phone.info),
    readText: dying(phone.readText),
    makeDirectory: dying(phone.makeDirectory),
    remove: dying(phone.remove),
    write: dying(phone.write, (path, text) => phone.write(path, text.slice(0, text.length / 2))),
    // Android deletes the target before it renames.
    move: dying(phone.move, (_from, to) => phone.remove(to)),
  });
  return () => calls >= n;
}

test('a save that is killed at any step leaves the old or the new copy whole', async () => {
  let died = true;
  const found = new Set<string>();
  // Ends with the first n that a save doesn't reach. That round runs unharmed, and by then each
  // step of the save has been the one that was cut off.
  for (let n = 1; died; n++) {
    await tripCache.saveTrip(trip({ name: 'old' }), [day(1, [1])]);
    const hasDied = dieInCall(n);
    await tripCache.saveTrip(trip({ name: 'new' }), [day(1, [2])]).catch(() => undefined);
    died = hasDied();
    Object.assign(files, phone);

    const saved = await tripCache.getTrip(mine);
    // Name and stops have to come from the same save. n stands in both lists so that a failure
    // tells the step.
    expect([n, saved?.trip.name, rowsOf(saved?.dayItineraries.get(1))]).toEqual(
      saved?.trip.name === 'old' ? [n, 'old', [1]] : [n, 'new', [2]],
    );
    expect(await tripCache.getAllCachedTripIds()).toEqual([mine]);
    found.add(String(saved?.trip.name));

    // Killed again in the next start's first save, it still has one of them.
    dieInCall(n);
    await tripCache.patchDay(mine, 1, { summary: 'seen' }).catch(() => undefined);
    Object.assign(files, phone);
    expect((await tripCache.getTripData(mine))?.name).toBe(saved?.trip.name);
  }
  // The unharmed last round gives 'new', so this also asks for at least one kill that left 'old'.
  expect(found).toEqual(new Set(['old', 'new']));
});

test('a full phone fails the save and keeps the copy', async () => {
  await tripCache.saveTrip(trip({ name: 'old' }), []);
  files.write = async () => {
    throw new Error('ENOSPC: no space left on device');
  };
  await expect(tripCache.saveTrip(trip({ name: 'new' }), [])).rejects.toThrow('ENOSPC');
  expect((await tripCache.getTripData(mine))?.name).toBe('old');
  // No half-written file may stay beside the copy.
  expect(await files.list(`${files.documents}offline_trips/`)).toEqual(['user_trip_42.json']);
});

test('a trip comes back whole, with its pictures, under its own type alone', async () => {
  const photo = { url: 'https://img/a.jpg' };
  const given = trip({ updated_at: 'u1', styled_map_url: 'https://img/map.png' });
  const hotel = { id: 7, photos_with_attribution: [photo] };
  const days = [
    day(1, [1], { location_for_sleep: hotel, news: { of: 'tomorrow' } }),
    day(2, [2], { location_to_start: hotel }),
  ];
  await tripCache.saveTrip({ ...given, unknown_field: [1, null] } as Trip, days, {
    images: new Map([
      [photo.url, 'file:///a.jpg'],
      ['https://img/map.png', 'file:///map.png'],
    ]),
    details: new Map([[7, { history: 'Old' }]]),
  });

  const saved = await tripCache.getTrip(mine);
  expect(saved?.trip).toEqual({
    ...given,
    unknown_field: [1, null],
    styled_map_url: 'file:///map.png',
  });
  expect(saved?.dayItineraries.get(1)).toMatchObject({ news: { of: 'tomorrow' } });
  // A day's stops come before its start and end: day 1 gives 10 and 7, day 2 gives 20 and 7 again,
  // which keeps its first place.
  expect([...(saved?.destinations.keys() ?? [])]).toEqual([10, 7, 20]);
  expect(saved?.destinations.get(7)?.photos_with_attribution).toEqual([
    { ...photo, localPath: 'file:///a.jpg' },
  ]);
  // makeBundle writes `localPath` into the records that it gets. saveTrip hands it a plain copy,
  // so the caller's photo stays as it was.
  expect(photo).toEqual({ url: 'https://img/a.jpg' });
  expect((saved?.expiresAt ?? 0) - (saved?.downloadedAt ?? 0)).toBe(2_592_000_000);
  expect(await tripCache.getDestinationDetails(mine, 7)).toEqual({ history: 'Old' });
  expect(await tripCache.getTripCacheInfo(mine)).toMatchObject({
    cached: true,
    tripUpdatedAt: 'u1',
  });
  expect(await tripCache.getTrip({ id: 42, type: 'trip' })).toBeNull();
});

test('a type from a link never leaves the folder of saved trips', async () => {
  // With a name made like user_trip_42.json, this type would lead from offline_trips/ up to
  // secret_1.json in the documents folder.
  const elsewhere = { id: 1, type: '../secret' as TripKind };
  await files.write(`${files.documents}secret_1.json`, JSON.stringify({ trip: { id: 1 } }));
  expect(await tripCache.getTrip(elsewhere)).toBeNull();
  await tripCache.removeTrip(elsewhere);
  expect((await files.info(`${files.documents}secret_1.json`)).exists).toBe(true);
  await expect(tripCache.saveTrip({ id: 1, type: '../secret' }, [])).rejects.toThrow();
  await expect(tripCache.saveTrip({ id: 1 }, [])).rejects.toThrow();
});

test('a changed day reaches the trip and its route; an unknown one changes nothing', async () => {
  await tripCache.saveTrip(
    trip({ day_itineraries: [day(1, [1])], route: [{ id: 10, day_itinerary_id: 1 }] }),
    [day(1, [1])],
  );
  const next = { ...day(1, [1, 5]), name: 'Longer' };
  // No saved day has index 9, so that one is left out of the answer, and only the day at index 1
  // is replaced.
  expect(await tripCache.updateDays(mine, () => [{ ...next, day_index: 9 }, next])).toEqual([next]);
  const saved = await tripCache.getTripData(mine);
  expect(saved?.day_itineraries?.[0]).toMatchObject({
    name: 'Longer',
    destinations: next.destinations,
  });
  // The entry follows the day's last stop, which is now row 5 with id 50.
  expect(saved?.route).toEqual([{ id: 50, day_itinerary_id: 1 }]);
});

test('a day changed during a download is saved as it is by then', async () => {
  await tripCache.saveTrip(trip(), [day(1, [1])]);
  const stale = (await tripCache.getDayItinerary(mine, 1)) as DayItinerary;
  await tripCache.updateDays(mine, () => [day(1, [1, 2])]);
  // The days have no `updated_at`, so carryPlanForward finds none that is later. It is
  // `reusedDays` that puts the saved stops 1 and 2 in place of the stale 1.
  await tripCache.saveTrip(trip(), [stale], { reusedDays: new Set([1]) });
  expect(rowsOf(await tripCache.getDayItinerary(mine, 1))).toEqual([1, 2]);
});

describe('copies that an older version left under keys', () => {
  const key = 'offline_bundle:user_trip:42';
  const copy = (version: number, name: string) =>
    JSON.stringify({
      trip: trip({ name }),
      dayItineraries: [[1, day(1, [1])]],
      version,
    });

  // A file has the time of its saving in milliseconds as its version: 100 lies far below that,
  // 9e15 far above.
  test.each([
    [100, 'file'],
    [9e15, 'copy'],
  ])('of version %d: the newer one stays, as a file', async (version, name) => {
    await tripCache.saveTrip(trip({ name: 'file' }), []);
    await kv.set(key, copy(version, 'copy'));
    await tripCache.migrateLegacyBundles();
    expect((await tripCache.getTripData(mine))?.name).toBe(name);
    expect(await kv.get(key)).toBeNull();
    expect(await tripCache.getAllCachedTripIds()).toHaveLength(1);
  });

  test('a read answers from the key and moves it', async () => {
    await kv.set(key, copy(1, 'copy'));
    expect(await tripCache.getDayItinerary(mine, 1)).toEqual(day(1, [1]));
    // The read starts the move without waiting for it, so the key may still be there until the
    // chain of writes is done.
    await tripCache.whenIdle();
    expect(await kv.get(key)).toBeNull();
    expect((await tripCache.getTripData(mine))?.name).toBe('copy');
  });

  test('one that is broken counts as not saved, and the next save replaces it', async () => {
    await kv.set(key, '{"trip":');
    expect(await tripCache.getTrip(mine)).toBeNull();
    await tripCache.saveTrip(trip({ name: 'new' }), []);
    expect((await tripCache.getTripData(mine))?.name).toBe('new');
    expect(await kv.get(key)).toBeNull();
  });
});
