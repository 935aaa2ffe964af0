/*
 * Tests the picture cache on the files module with two functions replaced: a scripted download
 * writes a picture's address as its content, and the scripted info reads that content back to
 * report the size a test has set. So a file of a few bytes can count as hundreds of MiB, and a
 * copy keeps the pretended size. `asked` records the downloads in order. The cache and the scripts
 * start afresh before each test.
 */
import { files } from '@/platform/files/files';

import { imageCache } from './imageCache';
import { findPictures } from './pictureFiles';
import { tripCache } from './tripCache';

jest.spyOn(console, 'warn').mockImplementation(() => {});

const MIB = 1_048_576;
/**
 * A copy of the functions as they were before beforeEach replaces two of them. The new info calls
 * this one; through `files` it would call itself.
 */
const phone = { ...files };
let asked: string[] = [];
let sizes: Record<string, number> = {};

/** The network knows the addresses of `sizes`; files are small and only said to be that large. */
beforeEach(async () => {
  await imageCache.clearAll();
  asked = [];
  sizes = {};
  files.download = ({ url, to }) => {
    asked.push(url);
    const done = async () => {
      // An address without an entry fails with 404, which is how a test makes a picture missing.
      if (!(url in sizes)) return { status: 404 };
      await phone.write(to, url);
      return { status: 200 };
    };
    return { done: done(), pause: async () => {} };
  };
  files.info = async (path) => {
    const info = await phone.info(path);
    const url = info.exists && !info.isDirectory ? await phone.readText(path) : '';
    return { ...info, size: sizes[url] ?? info.size };
  };
});

test('a picture is downloaded once, also for two screens at a time, and belongs to its first trip', async () => {
  sizes['https://img/a.jpeg?w=800'] = 10;
  const url = 'https://img/a.jpeg?w=800';
  const [path, same] = await Promise.all([
    imageCache.cacheImage(url, 1),
    imageCache.cacheImage(url, 2),
  ]);
  // The name is 32 hex digits of the address's hash, and the extension ends before the query:
  // .jpeg, not .jpeg?w=800.
  expect(path).toMatch(/offline_images\/[0-9a-f]{32}\.jpeg$/);
  expect([same, await imageCache.cacheImage(url, 2)]).toEqual([path, path]);
  expect(asked).toEqual([url]);
  // The entry kept trip 1 as its owner though trip 2 asked as well, so this removal passes it by.
  await imageCache.removeTripImages(2);
  expect(await imageCache.getCachedPath(url)).toBe(path);
  await imageCache.removeTripImages(1);
  expect(await imageCache.getCachedPath(url)).toBeNull();
  expect(await imageCache.getStats()).toEqual({ totalSize: 0, imageCount: 0 });
});

test('a picture that the phone has thrown away is downloaded again', async () => {
  sizes['https://img/a.png'] = 10;
  const path = await imageCache.cacheImage('https://img/a.png');
  await files.remove(path);
  expect((await findPictures())(path)).toBeUndefined();
  await imageCache.cacheImage('https://img/a.png');
  expect(asked).toHaveLength(2);
  const pathNow = await findPictures();
  expect(pathNow(`file:///before/the/update/${path.split('/').pop()}`)).toBe(path);
  // The stale 10 bytes were taken off when the new 10 were added; otherwise this would be 20.
  expect((await imageCache.getStats()).totalSize).toBe(10);
});

test('the pictures of saved trips outlive a phone that empties its cache', async () => {
  const [own, seen] = ['https://img/own.png', 'https://img/seen.png'];
  sizes[own] = sizes[seen] = 10;
  await imageCache.cacheImage(own, 1);
  const before = await imageCache.cacheImage(seen);
  // What was only looked at becomes a saved trip's, without another download.
  await imageCache.cacheImages([own, seen], 1);
  expect((await files.info(before)).exists).toBe(true);
  // Empties just the folder of passing pictures. `seen` survives because the saved trip got its
  // own copy in the other folder.
  await files.remove(files.cache + 'offline_images/');
  expect([...(await imageCache.getCachedPaths([own, seen])).keys()]).toEqual([own, seen]);
  expect(asked).toEqual([own, seen]);
  expect(await imageCache.getTripImageStats(1)).toEqual({ totalSize: 20, imageCount: 2 });
});

test('the other object store helps out', async () => {
  const home = 'https://velmora-images.s3.us-west-1.amazonaws.com/maps/1.png';
  const china = 'https://velmora-images.oss-cn.example/maps/1.png';
  sizes[china] = 10;
  const path = await imageCache.cacheImage(home);
  expect(asked).toEqual([home, china]);
  // The index goes by the address that was asked for, not by the one that answered.
  expect(await imageCache.getCachedPath(home)).toBe(path);
  await expect(imageCache.cacheImage('https://elsewhere/1.png')).rejects.toThrow('404');
  expect(asked).toHaveLength(3);
});

test('a list goes on past failures and stops when it is cancelled', async () => {
  const urls = Array.from({ length: 12 }, (_, i) => `https://img/${i}.png`);
  // Number 0 is left out and fails, so 12 addresses give 11 files but 12 steps of progress.
  for (const url of urls.slice(1)) sizes[url] = 1;
  const progress = jest.fn();
  const stop = new AbortController();
  const cached = await imageCache.cacheImages(urls, 1, progress, stop.signal);
  expect([cached.size, progress.mock.calls.length]).toEqual([11, 12]);
  expect(progress).toHaveBeenLastCalledWith(12, 12);
  stop.abort();
  expect(await imageCache.cacheImages(['https://img/new.png'], 1, progress, stop.signal)).toEqual(
    new Map(),
  );
});

test('who cancels does not wait for the pictures on their way', async () => {
  const stop = new AbortController();
  // This download ends only when it is paused, so a cancel that merely waited for it would hang
  // the test.
  files.download = () => {
    let end: (answer: null) => void = () => {};
    const done = new Promise<null>((resolve) => (end = resolve));
    return { done, pause: async () => end(null) };
  };
  const cached = imageCache.cacheImages(['https://img/slow.png'], 1, undefined, stop.signal);
  await new Promise(setImmediate);
  stop.abort();
  expect(await cached).toEqual(new Map());
});

test('the pictures that were not used for longest make room', async () => {
  // Three times 200 MiB pass the limit of 500. After the lookup at 3000, `b` with its 2000 is the
  // longest unused; dropping it leaves 400, where pruning stops.
  for (const name of ['a', 'b', 'c']) sizes[name] = 200 * MIB;
  jest.spyOn(Date, 'now').mockReturnValue(1000);
  await imageCache.cacheImage('a');
  jest.spyOn(Date, 'now').mockReturnValue(2000);
  await imageCache.cacheImage('b');
  jest.spyOn(Date, 'now').mockReturnValue(3000);
  await imageCache.getCachedPath('a');
  jest.spyOn(Date, 'now').mockReturnValue(4000);
  await imageCache.cacheImage('c');
  jest.restoreAllMocks();
  expect([...(await imageCache.getCachedPaths(['a', 'b', 'c'])).keys()]).toEqual(['a', 'c']);
  expect((await imageCache.getStats()).totalSize).toBe(400 * MIB);
});

test('the pictures of saved trips stay, however many there are, and those of others make room', async () => {
  // Trip 1 is saved, so its 600 MiB do not count towards the limit. The 300 of `given up` alone
  // are within 500; with `seen` they make 600, and dropping the older one leaves 300.
  for (const name of ['saved', 'also saved', 'given up', 'seen']) sizes[name] = 300 * MIB;
  await tripCache.saveTrip({ id: 1, type: 'user_trip' }, []);
  await imageCache.cacheImages(['saved', 'also saved'], 1);
  await imageCache.cacheImages(['given up'], 2);
  expect((await imageCache.getStats()).totalSize).toBe(900 * MIB);
  await imageCache.cacheImage('seen');
  const left = await imageCache.getCachedPaths(Object.keys(sizes));
  expect([...left.keys()]).toEqual(['saved', 'also saved', 'seen']);
});
