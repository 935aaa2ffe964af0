/*
 * Runs the download manager against a scripted backend and looks at what it answers and what is
 * then in the trip cache, the picture cache and the files. Many tests save twice with another
 * script in between: the first save makes the copy, and names() of the second script shows what an
 * update still asks for. The caches, the offered trip parts and the language are shared by all
 * tests, so what one of them leaves behind has to be cleared or set back.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { setLocale } from '@/core/texts/texts';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { kv } from '@/platform/storage/kv';
import type { DayItinerary, Trip } from '@/records/trip';

import { imageCache } from '@/trips/copies/imageCache';
import { isKept } from '@/trips/copies/pictureFiles';
import { tripCache } from '@/trips/copies/tripCache';
import { downloadManager } from './downloadManager';
import { offerTripParts, tripParts, type TripParts } from './tripParts';

jest.spyOn(console, 'warn').mockImplementation(() => {});

const TRIP = 'GET /users/7/user_trip_preferences/42';
/**
 * One number serves as the id, the latitude and the picture's name, so each place has a picture
 * and details of its own to be told apart by.
 */
const stop = (id: number) => ({
  id,
  has_details: true,
  latitude: id,
  longitude: 1,
  photos_with_attribution: [{ url: `https://img.example/${id}.jpg` }],
});
const days: DayItinerary[] = [1, 2].map((id) => ({ id, day_index: id, destinations: [stop(id)] }));
/**
 * The trip lists its days without destinations. A destination in the copy therefore shows that its
 * day was fetched by itself, and the name 'One' shows where only this short form was to be had.
 */
const trip: Trip = {
  id: 42,
  name: 'Lisbon',
  updated_at: 'u1',
  day_itineraries: [
    { id: 1, day_index: 1, name: 'One' },
    { id: 2, day_index: 2 },
  ],
};
const MAPS = 'GET /api/mobile/users/7/user_trip_preferences/42/styled_maps';
/**
 * Tests spread these answers and replace single ones, so a replacement has to stand after the
 * spread. Pictures are matched by their path, without the host.
 */
const answers = {
  [TRIP]: [200, trip] as const,
  'GET /user_day_itineraries/1': [200, days[0]] as const,
  'GET /user_day_itineraries/2': [200, days[1]] as const,
  'GET /destinations/1/details': [200, { history: 'Old' }] as const,
  'GET /destinations/2/details': [200, { history: 'New' }] as const,
  [MAPS]: [200, {}] as const,
  'GET /1.jpg': [200, 'one'] as const,
  'GET /2.jpg': [200, 'two'] as const,
};
const mine = { id: 42, type: 'user_trip' } as const;
const save = (more = {}) => downloadManager.downloadTrip({ ...mine, userId: 7 }, more);
const savedTrip = () => tripCache.getTrip(mine);

beforeEach(async () => {
  for (const part of Object.keys(tripParts) as (keyof TripParts)[]) delete tripParts[part];
  await downloadManager.clearAll();
});

test('a trip is saved whole, and an update of an unchanged one asks for nothing again', async () => {
  const progress: number[] = [];
  scriptBackend(answers);
  const result = await save({
    onProgress: (p: { overallProgress: number }) => progress.push(p.overallProgress),
  });
  expect(result).toMatchObject({
    success: true,
    tripName: 'Lisbon',
    dayCount: 2,
    destinationCount: 2,
    imageCount: 2,
  });
  expect(result).not.toHaveProperty('incomplete');
  // Equal to its own sorted copy means that progress never falls, though a value may come twice.
  // The copy is needed because sort changes the array it is called on.
  expect(progress).toEqual([...progress].sort((a, b) => a - b));
  expect(progress.at(-1)).toBe(100);
  const saved = await savedTrip();
  expect(saved?.trip).toMatchObject({ type: 'user_trip', user_id: 7 });
  const photo = saved?.dayItineraries.get(1)?.destinations?.[0].photos_with_attribution?.[0];
  expect(await files.readText(photo?.localPath ?? '')).toBe('one');
  expect(result.totalSize).toBeGreaterThan((await tripCache.getTripCacheInfo(mine)).sizeBytes);

  const again = scriptBackend(answers);
  expect(await save()).toMatchObject({ success: true, dayCount: 2, destinationCount: 2 });
  // With updated_at still 'u1', days, details and pictures come from the copy. The trip itself
  // must be asked for to learn that, and the painted maps are asked for each time.
  expect(again.names()).toEqual([TRIP, MAPS]);
});

test('painted maps lie with the photos, where the phone throws nothing away', async () => {
  const url = 'https://img.example/painted.png';
  const map = { status: 'completed', image_url: url };
  scriptBackend({
    ...answers,
    [MAPS]: [200, { styled_maps: [map] }],
    'GET /painted.png': [200, 1],
  });
  await save();
  expect(isKept(await imageCache.getCachedPath(url))).toBe(true);
  // The painted map belongs to the trip as its photos do, so removing the trip must take it out of
  // the picture cache too.
  await downloadManager.removeTrip(mine);
  expect(await imageCache.getCachedPath(url)).toBeNull();
});

test('an own place on the route has no picture of the sight with the same number', async () => {
  const { photos_with_attribution } = stop(1);
  // Both points have the number 1, but the second is the traveller's own place. Matching by number
  // alone would give it the photo of the sight.
  const route = [{ id: 1 }, { id: 1, stop_key: 'c:1', stop_kind: 'custom' }];
  scriptBackend({
    ...answers,
    [TRIP]: [200, { ...trip, route }],
    [`${TRIP}/destination_details`]: [200, { destinations: [{ id: 1, photos_with_attribution }] }],
  });
  await save();
  const saved = (await savedTrip())?.trip.route?.map((point) => point.photos_with_attribution);
  expect(saved).toEqual([[expect.objectContaining(photos_with_attribution[0])], undefined]);
});

test('the safety report of a trip is there without a network', async () => {
  const report = { status: 'completed', tips: 'Police 112' };
  scriptBackend({
    ...answers,
    [TRIP]: [200, { ...trip, peace_of_mind_enabled: true }],
    [`${TRIP}/safety_alert_status`]: [200, report],
  });
  await save();
  // The report has an address of its own and is kept within the trip as safety_alert, so the copy
  // alone is enough to show it.
  expect((await savedTrip())?.trip.safety_alert).toEqual(report);
});

test('a day and details that failed are fetched by the next update', async () => {
  scriptBackend({
    ...answers,
    'GET /user_day_itineraries/1': [500],
    'GET /destinations/2/details': [500],
  });
  // Both days are there, but no destination counts: day 1 came without any, and the one of day 2
  // lacks its details.
  expect(await save()).toMatchObject({ success: true, dayCount: 2, destinationCount: 0 });
  expect((await savedTrip())?.dayItineraries.get(1)?.name).toBe('One');
  expect(await downloadManager.getTripOfflineInfo(mine)).toMatchObject({
    lacks: ['days'],
  });

  const { names } = scriptBackend(answers);
  expect(await save()).toMatchObject({ success: true, destinationCount: 2 });
  // Day 2 itself had arrived, so only the details of its destination are asked for again, while
  // day 1 is fetched anew.
  expect(names()).not.toContain('GET /user_day_itineraries/2');
  expect((await savedTrip())?.dayItineraries.get(1)?.destinations).toHaveLength(1);
});

test('an update brings the texts in the language of now, and what failed the next time', async () => {
  scriptBackend(answers);
  await save();
  // The trip stays at 'u1', so the language alone must make the saved texts out of date.
  setLocale('fr');
  const texts = ['1', '2'].flatMap((id) => [
    `GET /user_day_itineraries/${id}`,
    `GET /destinations/${id}/details`,
  ]);
  const french = scriptBackend({ ...answers, 'GET /destinations/2/details': [500] });
  await save();
  expect(french.names()).toEqual(expect.arrayContaining(texts));
  const again = scriptBackend(answers);
  await save();
  // What did arrive in French is not asked for again. Only the details that failed are, which
  // means that the language is tracked for each text and not once for the whole trip.
  expect(again.names()).toEqual([TRIP, 'GET /destinations/2/details', MAPS]);
  setLocale('en');
});

test('an update keeps the whole day of yesterday when the backend fails to answer', async () => {
  scriptBackend(answers);
  await save();
  // A new updated_at makes the saved days out of date, so both are asked for again and day 1
  // fails.
  const changed = [200, { ...trip, updated_at: 'u2' }] as const;
  scriptBackend({ ...answers, [TRIP]: changed, 'GET /user_day_itineraries/1': [500] });
  expect(await save()).toMatchObject({ success: true });
  expect((await savedTrip())?.dayItineraries.get(1)?.destinations).toHaveLength(1);
  const { names } = scriptBackend({ ...answers, [TRIP]: changed });
  await save();
  // Day 1 is still the one of 'u1' and is due again, while day 2 was renewed by the update before.
  // A kept old day must not pass for a current one.
  expect(names()).toContain('GET /user_day_itineraries/1');
  expect(names()).not.toContain('GET /user_day_itineraries/2');
});

test('a planned trip that somebody shares is saved from where its link has it', async () => {
  const downloadForDays = jest.fn();
  offerTripParts({ pins: { downloadForDays } });
  scriptBackend({
    ...answers,
    'GET /public_trips/abc.json': [404, {}],
    'GET /trips/abc/public.json': [200, trip],
    // The same numbers among the days of travellers' trips.
    'GET /user_day_itineraries/1': [200, { id: 1, name: "Somebody else's", destinations: [] }],
    'GET /day_itineraries/1': [200, days[0]],
    'GET /day_itineraries/2': [200, days[1]],
  });
  const shared = { id: 42, type: 'public_trip' } as const;
  const result = await downloadManager.downloadTrip({ ...shared, shareToken: 'abc' });
  // Asking at the address of travellers' days would bring day 1 without destinations, and the
  // count would be 1.
  expect(result).toMatchObject({ success: true, destinationCount: 2 });
  const saved = await tripCache.getTrip(shared);
  expect(saved?.trip).toMatchObject({ share_token: 'abc', public_source: 'trip' });
  expect(downloadForDays).not.toHaveBeenCalled();
});

test("the route of somebody else's trip has its photos without a network", async () => {
  const { photos_with_attribution } = stop(1);
  // The details name the place by the text '1' and the route by the number 1. The two must be
  // matched all the same, or the route stays without photos.
  scriptBackend({
    ...answers,
    'GET /public_trips/abc.json': [200, { trip: { ...trip, route: [{ id: 1 }] }, sharing: null }],
    'GET /public_trips/abc/destination_details': [
      200,
      { destinations: [{ id: '1', photos_with_attribution }] },
    ],
  });
  const shared = { id: 42, type: 'public_trip', userId: 7, shareToken: 'abc' } as const;
  await downloadManager.downloadTrip(shared);
  expect((await tripCache.getTrip(shared))?.trip.route).toMatchObject([
    { photos_with_attribution },
  ]);
});

describe('a cancelled download', () => {
  // Day 1 never answers, so the download can end only through the signal. The trip comes as 'u2'
  // to make a copy of 'u1' fetch its days again, and to tell the two apart afterwards.
  const cancelDuringDays = async () => {
    const stopped = new AbortController();
    scriptBackend({
      ...answers,
      [TRIP]: [200, { ...trip, updated_at: 'u2' }],
      'GET /user_day_itineraries/1': new Promise<readonly [number]>(() => {}),
    });
    const result = save({
      signal: stopped.signal,
      onProgress: ({ stage }: { stage: string }) => stage === 'days' && stopped.abort(),
    });
    expect(await result).toMatchObject({ success: false, cancelled: true, totalSize: 0 });
  };

  test('leaves nothing of a first save, and does not wait for an answer', async () => {
    await cancelDuringDays();
    expect(await tripCache.getAllCachedTripIds()).toEqual([]);
  });

  test('does not wait for a way, and one that was only paused goes on with its pictures', async () => {
    const stopped = new AbortController();
    // Stops the download just after the way was asked for, when its promise is already being
    // waited for. That promise never settles.
    const fetchAndCache = () => {
      setImmediate(() => stopped.abort());
      return new Promise(() => {});
    };
    offerTripParts({
      directions: { isCached: async () => false, fetchAndCache },
    } as unknown as TripParts);
    const ends = { start_location: stop(1), end_location: stop(2) };
    scriptBackend({ ...answers, [TRIP]: [200, { ...trip, ...ends }] });
    const paused = save({ signal: stopped.signal, isPaused: () => true });
    expect(await paused).toMatchObject({ cancelled: true });
    // No half-saved trip may be listed, even after a pause. The pictures alone are kept, which is
    // why the next save doesn't ask for the first one.
    expect(await tripCache.getAllCachedTripIds()).toEqual([]);

    const { names } = scriptBackend(answers);
    expect(await save()).toMatchObject({ success: true, imageCount: 2 });
    expect(names()).not.toContain('GET /1.jpg');
  });

  test('leaves the copy that was there, with its pictures', async () => {
    scriptBackend(answers);
    await save();
    await cancelDuringDays();
    const saved = await savedTrip();
    expect(saved?.trip.updated_at).toBe('u1');
    const photo = saved?.dayItineraries.get(1)?.destinations?.[0].photos_with_attribution?.[0];
    // The path in the copy isn't proof enough: tidying up after the cancelled update could have
    // deleted the file it points to.
    expect((await files.info(photo?.localPath ?? '')).exists).toBe(true);
  });
});

test('a trip that is removed leaves the pictures that another one shows', async () => {
  scriptBackend(answers);
  await save();
  // Written straight into the cache with the path of the picture that is already there, so that
  // two trips share one file.
  await tripCache.saveTrip({ id: 5, type: 'trip' }, [days[0]], {
    images: await imageCache.getCachedPaths(['https://img.example/1.jpg']),
  });
  await downloadManager.removeTrip(mine);
  expect(await imageCache.getTripImageStats(5)).toMatchObject({ imageCount: 1 });
  // Of the two pictures, the second went with its trip and the shared one stayed. It goes only
  // when the last trip that shows it is removed.
  expect(await imageCache.getStats()).toMatchObject({ imageCount: 1 });
  await downloadManager.removeTrip({ id: 5, type: 'trip' });
  expect(await imageCache.getStats()).toMatchObject({ imageCount: 0, totalSize: 0 });
});

test('failures say what is wrong and keep the copy', async () => {
  scriptBackend(answers);
  await save();
  scriptBackend({ [TRIP]: [404, { error: 'This trip is gone' }] });
  expect(await save()).toMatchObject({ success: false, error: 'This trip is gone' });

  scriptBackend(answers);
  const space = jest.spyOn(files, 'freeSpace').mockResolvedValue(1);
  expect(await save()).toMatchObject({ errorKind: 'storage', bytesFree: 1 });
  space.mockRestore();

  scriptBackend({ [TRIP]: 'lost' });
  // Not awaited yet: the request is repeated after 1, 2 and 4 seconds, and these pass only when
  // the clock is moved.
  const lost = save();
  for (const ms of [1000, 2000, 4000]) await clock.advance(ms);
  expect(await lost).toMatchObject({ errorKind: 'network' });
  expect((await savedTrip())?.trip.name).toBe('Lisbon');
});

// A status of 200 is no proof of a trip. Plain text is what the login page of a public Wi-Fi would
// send, so it is told as a network failure.
test.each([
  [null, /^Download failed/],
  [{}, /^Download failed/],
  ['Sign in to the Wi-Fi', /^Network connection failed/],
])('%j is not saved as a trip', async (answer, error) => {
  scriptBackend({ [TRIP]: [200, answer] });
  expect(await save()).toMatchObject({ success: false, error: expect.stringMatching(error) });
  expect(await tripCache.getAllCachedTripIds()).toEqual([]);
});

test('half an answer does not take the place of a whole copy', async () => {
  scriptBackend(answers);
  await save();
  const now = { ...trip, updated_at: 'u2' };
  // A trip that is being planned anew, or comes without days, is refused as a whole. A single day
  // without destinations, as further down, is not: the save succeeds and that day keeps its
  // earlier destinations.
  scriptBackend({ [TRIP]: [200, { ...now, state: 'planning' }] });
  expect(await save()).toMatchObject({
    success: false,
    error: expect.stringMatching(/replanning/),
  });
  scriptBackend({ [TRIP]: [200, { ...now, day_itineraries: [] }] });
  expect(await save()).toMatchObject({ success: false });
  expect((await savedTrip())?.trip.updated_at).toBe('u1');

  scriptBackend({
    ...answers,
    [TRIP]: [200, now],
    'GET /user_day_itineraries/1': [200, { id: 1 }],
  });
  expect(await save()).toMatchObject({ success: true });
  expect((await savedTrip())?.dayItineraries.get(1)?.destinations).toHaveLength(1);
});

test('an old copy that is not readable does not stop the save', async () => {
  // Text that can't be parsed, in the place where the copy of this trip lies. An update reads the
  // old copy first and has to go on as if there were none.
  await kv.set('offline_bundle:user_trip:42', 'half of a bun');
  scriptBackend(answers);
  expect(await save()).toMatchObject({ success: true });
});

test('a plain trip is asked for at its own address', async () => {
  const plain = { id: 42, type: 'trip' } as const;
  // The address has no user in it although one is given, and a trip without days leads to no
  // further request.
  const { names } = scriptBackend({
    'GET /trips/42': [200, { ...trip, day_itineraries: [] }],
  });
  const result = await downloadManager.downloadTrip({ ...plain, userId: 7 });
  expect([result.success, names()]).toEqual([true, ['GET /trips/42']]);
  expect(await tripCache.isTripCached(plain)).toBe(true);
});

test('a copy knows what it lacks until an update brings it', async () => {
  const download = jest.fn().mockRejectedValueOnce(new Error('The tiles are gone'));
  const mapPacks = { covers: async () => false, download, getSize: async () => 0 };
  offerTripParts({ mapPacks: { ...mapPacks, clearAll: async () => {} } } as unknown as TripParts);
  const bring = jest.fn().mockRejectedValue(new TypeError('Failed to fetch'));
  // A second offer adds to the first: the map part stays, as the three lacks below show.
  offerTripParts({ papers: { bring } });
  const lacks = async () => (await tripCache.getTripCacheInfo(mine)).lacks;
  const onProgress = jest.fn();
  // A picture that is gone for good isn't missed.
  scriptBackend({ ...answers, 'GET /1.jpg': 'lost', 'GET /2.jpg': [404] });
  expect(await save({ onProgress })).toMatchObject({
    success: true,
    incomplete: ['papers', 'photos', 'map'],
  });
  const all = expect.objectContaining({ overallProgress: 100 });
  // Whoever watches the progress must not see 100 while something is lacking, even though the save
  // counts as a success.
  expect(onProgress).not.toHaveBeenCalledWith(all);
  expect(await lacks()).toEqual(['papers', 'photos', 'map']);
  bring.mockResolvedValue(undefined);
  // By the time the map is loaded, papers and photos are already struck off, so a download broken
  // off here would leave a true list. Should this check fail, its error counts as a failed map and
  // shows up as incomplete below.
  download.mockImplementation(async () => expect(await lacks()).toEqual(['map']));
  scriptBackend({ ...answers, 'GET /2.jpg': [404] });
  expect(await save()).not.toHaveProperty('incomplete');
  expect(await lacks()).toEqual([]);
});

test('a trip is saved without its map or streets when these fail, and says so', async () => {
  const mapPacks = {
    covers: async () => false,
    download: async () => {
      throw new Error('The tiles are gone');
    },
    getSize: async () => 0,
    clearAll: async () => undefined,
  };
  const streets = {
    supports: () => true,
    request: async () => undefined,
    download: async () => ({ status: 'timeout' }),
    getBytes: async () => 0,
    clearAll: async () => undefined,
  };
  offerTripParts({ mapPacks, streets } as unknown as TripParts);
  scriptBackend(answers);
  expect(await save()).toMatchObject({ success: true, incomplete: ['map', 'streets'] });

  // Neither part is missed now. A phone that can't hold offline maps is known by the name of the
  // error, and trying again wouldn't help; the streets have 5 bytes saved, although their download
  // would still time out.
  const unsupported = Object.assign(new Error(), { name: 'OfflineMapsUnsupportedError' });
  mapPacks.download = () => Promise.reject(unsupported);
  streets.getBytes = async () => 5;
  expect(await save()).not.toHaveProperty('incomplete');
});

test('the map stays for as long as the trip is saved, from its public link or as one of my trips', async () => {
  const remove = jest.fn();
  offerTripParts({ mapPacks: { remove } } as unknown as TripParts);
  const types = ['user_trip', 'public_trip'] as const;
  // Both copies have the number 42 and share one map. They go straight into the cache, so the map
  // part needs nothing but remove.
  for (const type of types) await tripCache.saveTrip({ ...trip, type }, []);
  const removedWith = [];
  for (const type of types) {
    await downloadManager.removeTrip({ id: 42, type });
    removedWith.push(remove.mock.calls.length);
  }
  // Counted after each removal: the first leaves the map alone because the public copy still needs
  // it, the second takes it away.
  expect(removedWith).toEqual([0, 1]);
});
