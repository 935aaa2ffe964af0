import { files } from '@/platform/files/files';

import { checkFile } from './checkFile';

const MIB = 2 ** 20;
const write = async (content: string) => {
  const uri = `${files.cache}plan`;
  await files.write(
    uri,
    Uint8Array.from(content, (letter) => letter.charCodeAt(0)),
  );
  return uri;
};

test.each<[string, { type: string | null; size?: number; content?: string }, string | null]>([
  ['the largest PDF', { type: 'application/pdf', size: 50 * MIB, content: '%PDF-1.7' }, null],
  ['a byte more', { type: 'application/pdf', size: 50 * MIB + 1 }, 'trip.import_file_too_large'],
  ['the largest photo', { type: 'image/heic', size: 20 * MIB }, null],
  ['one byte more', { type: 'image/HEIC', size: 20 * MIB + 1 }, 'trip.import_image_too_large'],
  ['a film', { type: 'video/mp4' }, 'trip.import_invalid_format'],
  ['a page that is called a PDF', { type: 'application/pdf' }, 'trip.import_not_what_it_says'],
  ['a photo', { type: 'image/jpeg', content: '\xff\xd8\xff\xe0..JFIF' }, null],
  [
    'a PDF that is called a photo',
    { type: 'image/png', content: '%PDF-1.7' },
    'trip.import_not_what_it_says',
  ],
  ['what the phone knows no type of', { type: null }, null],
])('%s', async (_, { type, size = null, content = '<html></html>' }, problem) => {
  const file = { uri: await write(content), name: 'plan.pdf', type, size };
  const found = await checkFile(file).catch((error) => error.text);
  expect(found ?? null).toBe(problem);
});
