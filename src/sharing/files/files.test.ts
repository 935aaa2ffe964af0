import { files } from '@/platform/files/files';
import { photoLibrary } from '@/platform/pictures/album.node';

import { startTestServer } from '../../../server/testing/phone';
import { namedFile, pictureEnding, plainName } from './fileNames';
import { savePicture, saveVideo } from './saveToPhone';

test.each([
  ['Café de Paris', 'cafe_de_paris'],
  [' Rome & Florence – 5 days! ', 'rome_florence_5_days'],
  ['Kyoto: Temples/Gardens', 'kyoto_templesgardens'],
  ['東京 Tokyo trip', 'tokyo_trip'],
  ['東京', ''],
  ['../../etc', 'etc'],
])('%s is named %s', (name, plain) => expect(plainName(name)).toBe(plain));

test.each([
  ['data:image/jpeg;base64,AAAA', 'jpeg'],
  ['data:image/svg+xml;base64,AAAA', 'png'],
  ['https://a.example/map.PNG?v=2#top', 'png'],
  ['https://a.example/map.tiff', 'png'],
  ['https://a.example/map?type=WEBP', 'webp'],
  ['https://a.example/map?format=svg', 'png'],
])('%s is a file of %s', (address, ending) => expect(pictureEnding(address)).toBe(ending));

test('a file says truly what it is', () => {
  const jpeg = { filename: 'rome.jpg', type: 'image/jpeg' };
  expect(namedFile('image', 'Rome', 'https://a.example/a.JPG?x=1')).toEqual(jpeg);
  expect(namedFile('video', '東京', '').filename).toMatch(/^trip_video_\d+\.mp4$/);
});

test('pictures and videos land in the photo library, and no copy is left', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const server = await startTestServer();
  const before = await files.list(files.cache);
  const picture = `${server.origin}/pictures/city/rome.png`;
  expect(await savePicture(picture, 'avatar_anime')).toBe('saved');
  expect(await savePicture('data:image/png;base64,AAAA', 'avatar_anime')).toBe('saved');
  expect(await saveVideo(picture, 'Rome')).toBe('saved');
  expect(await savePicture(`${server.origin}/pictures/none`)).toBe('failed');
  photoLibrary.isOpen = false;
  expect(await savePicture(picture)).toBe('refused');
  expect(photoLibrary.items.map(({ name, album }) => [name.replace(/\d{9,}/, '#'), album])).toEqual(
    [
      ['avatar_anime_#.png', undefined],
      ['avatar_anime_#.png', undefined],
      ['rome.mp4', 'Velmora'],
    ],
  );
  expect(photoLibrary.items[1].size).toBe(3);
  expect(await files.list(files.cache)).toEqual(before);
  await server.close();
});
