import { files } from '@/platform/files/files';

import { ImportProblem } from './files/importProblem';
import { importFiles, importLink, importText } from './imports';

/** A picture of the tests says its size, here with many zeros before it. */
const photo = async (name: string, bytes: number) => {
  const uri = `${files.cache}${name || 'nameless'}`;
  await files.write(uri, '4000x3000'.padStart(bytes, '0'));
  return { uri, name, type: 'image/heic', size: bytes };
};

function backend(status: number, body: object) {
  const sent: unknown[] = [];
  globalThis.fetch = async (_, init) => {
    const form = init?.body;
    for (const part of form instanceof FormData ? form.values() : [JSON.parse(String(form))])
      sent.push(part instanceof File ? [part.name, await part.text()] : part);
    return Response.json(body, { status });
  };
  return sent;
}

test('photos are sent together, the large ones smaller; one alone goes as it is', async () => {
  const sent = backend(201, { trip_id: 7 });
  const photos = [await photo('porto.heic', 90_000), await photo('', 20)];
  const before = await files.list(files.cache);
  expect(await importFiles(photos)).toEqual({ trip_id: 7 });
  expect(sent).toEqual([
    ['porto.jpg', '1920x1440'],
    ['image_1.jpg', '4000x3000'.padStart(20, '0')],
    'share_intent',
    expect.any(String),
  ]);
  expect(await files.list(files.cache)).toEqual(before);

  sent.length = 0;
  await importFiles(photos.slice(0, 1));
  expect(sent).toEqual([
    expect.objectContaining({ file_name: 'porto.heic', file_type: 'image/heic' }),
  ]);
});

test('a refusal without words speaks of the file', async () => {
  backend(413, {});
  const photos = [await photo('a', 20), await photo('b', 20)];
  for (const some of [photos, photos.slice(1)])
    await expect(importFiles(some)).rejects.toEqual(new ImportProblem('trip.import_error'));
  await expect(importText('Rome')).rejects.toMatchObject({ status: 413 });

  // Nothing is wrong with it: the traveller is only to wait.
  backend(429, {});
  for (const some of [photos, photos.slice(1)])
    await expect(importFiles(some)).rejects.toMatchObject({ status: 429 });
  await expect(importLink('https://blog.example/rome')).rejects.toMatchObject({ status: 429 });
});
