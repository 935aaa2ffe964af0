import { folder } from '@/core/tools/folder';
import { files } from '@/platform/files/files';
import { randomUUID } from '@/platform/storage/uuid';

import { clearCache } from './clearCache';

test('only what the app, a picker or a share has laid into the cache before this start goes', async () => {
  const place = folder('cache');
  const lay = (names: string[]) =>
    Promise.all(names.map((name) => files.write(`${place}/${name}`, '')));
  const kept = ['ExponentAsset-1a2b.png', 'ExponentAsset-1a2b.ttf'];
  await files.makeDirectory(`${place}/offline_images`);
  await files.makeDirectory(`${place}/styled_map_images`);
  await files.makeDirectory(`${place}/ImagePicker`);
  await lay([`ImagePicker/${randomUUID()}.jpeg`, `temp_${randomUUID()}.pcm`]);
  await lay([...kept, `shared-${randomUUID()}`, `document-${randomUUID()}`]);
  await lay(['My passport.pdf', 'turn-1.wav', 'qr_code_12.png', `${randomUUID()}.mp4`]);
  const clearing = clearCache();
  const now = `shared-${randomUUID()}`;
  await lay([now]);
  await clearing;
  expect((await files.list(place)).sort()).toEqual(
    [...kept, 'offline_images', now, 'styled_map_images'].sort(),
  );
});
