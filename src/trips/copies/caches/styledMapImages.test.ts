/*
 * Checks the file names that picture addresses turn into, and that downloads are shared and broken
 * ones forgotten. `files.download` is replaced by one that writes to the file system of the test,
 * so that a failure leaves something behind.
 */
import { files } from '@/platform/files/files';

import {
  cacheStyledMapImages,
  clearStyledMapImageCache,
  getCachedStyledMapUri,
  getLocalFilename,
} from './styledMapImages';

jest.spyOn(console, 'warn').mockImplementation(() => {});

test.each([
  ['abc', 'styled_map_22ci.jpg'],
  ['https://img/maps/final.png?v=2', /^final\.png_\w+$/],
  ['https://img/maps/final', /^final_\w+\.jpg$/],
  ['https://img', /^styled_map_\w+\.jpg$/],
  ['https://img/..%2F..%2Fsecret.png', /^\.\._2F\.\._2Fsecret\.png_\w+$/],
])('the file of %s stays in its folder', (url, name) => {
  expect(getLocalFilename(url)).toMatch(name);
});

test('styled maps are downloaded once, and half a picture never counts as one', async () => {
  const [map, broken] = ['https://img/map.png', 'https://img/broken.png'];
  const download = jest.spyOn(files, 'download').mockImplementation(({ url, to }) => {
    const done = async () => {
      // Written before the error is thrown, so the broken address leaves a partial file like an
      // interrupted download.
      await files.write(to, 'half');
      if (url === broken) throw new Error('Network request failed');
      return { status: 200 };
    };
    return { done: done(), pause: async () => {} };
  });
  // The address given twice is fetched once, and the empty one gets no entry in the result.
  const found = await cacheStyledMapImages([map, broken, map, '']);
  expect([...found]).toEqual([
    [map, expect.stringContaining('styled_map_images/map.png_')],
    [broken, null],
  ]);
  expect(download).toHaveBeenCalledTimes(2);
  expect(await getCachedStyledMapUri(broken)).toBeNull();
  await clearStyledMapImageCache();
  expect(await getCachedStyledMapUri(map)).toBeNull();
});
