import { dialog } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { setAlbum } from '@/platform/pictures/photos.node';

import { exifTakenAt } from './exifTakenAt';
import { pickPinPhotos } from './pickPinPhotos';
import { narrowPhotoFrame, pinPhotoFit, pinPhotoFrame } from './pinPhotoFrame';

async function photo(name: string, real: string, width = 0, height = 0, exif = {}) {
  const uri = files.cache + name;
  await files.write(uri, real);
  return { uri, width, height, exif };
}

test('chosen photos become files of a size that can be sent; a broken one is left out', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const told = jest.spyOn(dialog, 'notice').mockImplementation();
  setAlbum([
    await photo('a', '4032x3024', 4032, 3024, { DateTimeOriginal: '2024:05:01 14:03:22' }),
    await photo('b', 'no picture'),
    await photo('c', '3000x4000', 1000, 750),
    await photo('d', '1600x1200'),
  ]);
  const picked = await pickPinPhotos('library', 3.7);
  expect(picked).toMatchObject([
    { width: 2048, height: 1536, taken_at: '2024-05-01T14:03:22' },
    { width: 1536, height: 2048, taken_at: null },
  ]);
  expect(told.mock.calls).toEqual([['One photo couldn’t be added.']]);
  expect(await files.readText(picked[1].local_uri)).toBe('1536x2048');
  expect(await files.list(`${files.documents}pin_photos`)).toHaveLength(2);
  expect(await pickPinPhotos('library', 0.5)).toEqual([]);

  const [taken] = await pickPinPhotos('camera', 1);
  expect(taken.taken_at).toBe('2024-05-01T14:03:22');
  setAlbum([await photo('e', '10x10')]);
  const [now] = await pickPinPhotos('camera', 1);
  expect(Math.abs(Date.parse(now.taken_at!) - clock.now())).toBeLessThan(60_000);
  setAlbum([await photo('f', '10x10')], { camera: false });
  expect(await pickPinPhotos('camera', 1)).toEqual([]);
});

test.each([
  [{ DateTimeOriginal: '2024:05:01 14:03:22', OffsetTime: '+02:00' }, '2024-05-01T14:03:22+02:00'],
  [{ DateTimeOriginal: '2024:05:01 14:03:22', OffsetTime: '+0200' }, '2024-05-01T14:03:22'],
  [{ '{Exif}': { DateTimeDigitized: '2024:05:01T14:03:22.5' } }, '2024-05-01T14:03:22'],
  [{ DateTime: '2024-05-01 14:03:22' }, null],
])('%j was taken at %s', (exif, time) => expect(exifTakenAt(exif)).toBe(time));

test('photos share a frame after the first; those of another shape are shown whole', () => {
  expect(pinPhotoFrame([], 360)).toEqual({ width: 360, height: 270, aspect: 4 / 3 });
  const tall = pinPhotoFrame([{ width: 1000, height: 3000 }], 360, 360);
  expect(tall).toEqual({ width: 360, height: 360, aspect: 0.8 });
  const beside = narrowPhotoFrame([{ width: 1000, height: 3000 }], 360, 140);
  expect(beside).toEqual({ width: 112, height: 140, aspect: 0.8 });
  const frame = { width: 360, height: 270 };
  expect(pinPhotoFit({ width: 4000, height: 3000 }, frame)).toBe('cover');
  expect(pinPhotoFit({ width: 3000, height: 4000 }, frame)).toBe('contain');
});
