import type { SharedItem } from '@/platform/app/launchLinks.types';

import { getImportActionLabel, importLinkOf, processShareIntent } from './processShareIntent';
import { sanitizeFileName } from './sharedFiles';
import { extractUrlsFromText, getPlatformFromDomain } from './sharedLinks';

const file = (fileName: string, mimeType = '') => ({
  path: `content://a/${fileName}`,
  fileName,
  mimeType,
});
const photos = (count: number) =>
  Array.from({ length: count }, (_, i) => file(`${i}.jpg`, 'image/jpeg'));
const link = `https://a.example/${'x'.repeat(2048 - 18)}`;

test.each<[string, SharedItem, object]>([
  [
    'a link with blanks around it',
    { webUrl: ' https://www.Instagram.com/p/1 ', title: 'Rome\0' },
    {
      type: 'url',
      url: 'https://www.Instagram.com/p/1',
      isSupported: true,
      metadata: { domain: 'www.instagram.com', platform: 'Instagram', title: 'Rome' },
    },
  ],
  ['a link before photos', { webUrl: 'http://a.example', files: photos(2) }, { type: 'url' }],
  ['a link of the greatest length', { webUrl: link }, { isSupported: true }],
  [
    'one longer by a letter',
    { webUrl: `${link}x` },
    { isSupported: false, validationError: 'Invalid or potentially harmful URL' },
  ],
  [
    'a script',
    { webUrl: 'JavaScript:alert(1)' },
    { isSupported: false, validationError: 'Invalid or potentially harmful URL' },
  ],
  [
    'an address of another app',
    { webUrl: 'intent://a' },
    { isSupported: false, validationError: 'Invalid URL format' },
  ],
  [
    'seven photos',
    { files: photos(7) },
    {
      type: 'images',
      files: photos(5),
      validationError: 'Some files skipped: Only first 5 files will be processed',
    },
  ],
  [
    'a photo whose kind stands in its name alone',
    { files: [file('a.HEIC')] },
    { type: 'image', files: [{ mimeType: 'image/heic' }] },
  ],
  [
    'several documents, of which one is read',
    { files: [file('a.pdf', 'application/pdf'), file('b.pdf', 'application/pdf')] },
    { type: 'file', files: [{ fileName: 'a.pdf' }], validationError: 'Some files skipped: b.pdf' },
  ],
  [
    'files that nothing can be made of',
    { files: [file('a.docx'), file('b.mp4', 'video/mp4')] },
    {
      type: 'file',
      files: [],
      isSupported: false,
      validationError: 'Unknown file type: a.docx; Unsupported file type: b.mp4',
    },
  ],
  [
    'a text that is a link',
    { text: ' https://xhslink.com/a ' },
    { type: 'url', url: 'https://xhslink.com/a', metadata: { platform: 'Xiaohongshu' } },
  ],
  [
    'a sentence with a link',
    { text: 'See https://a.example/b.' },
    { type: 'text', urls: ['https://a.example/b'], metadata: { domain: 'a.example' } },
  ],
  ['a long text', { text: 'x'.repeat(60_000) }, { text: 'x'.repeat(50_000), isSupported: true }],
  [
    'signs that nobody sees',
    { text: '\0\x07' },
    { validationError: 'No valid text content found' },
  ],
  ['nothing', {}, { validationError: 'No supported content found in shared data' }],
])('%s', (_, item, processed) => expect(processShareIntent(item)).toMatchObject(processed));

test('a link with its title is imported from its page, a whole plan is not', () => {
  const linkOf = (text: string) => importLinkOf(processShareIntent({ text }));
  const found = 'https://a.example/b';
  expect(linkOf(found)).toBe(found);
  expect(linkOf(`My trip to Rome ${found}`)).toBe(found);
  expect(linkOf(`Day 1: Rome. ${'Then on to the next sight. '.repeat(10)} ${found}`)).toBeNull();
  expect(linkOf('Rome')).toBeNull();
});

test('the links of a text end where its sentences go on', () => {
  const text =
    '(http://a.example/b?c=1&d=2), 看 https://xhslink.com/a/b，复制 HTTPS://a.example/B! http://a.example/b?c=1&d=2';
  expect(extractUrlsFromText(text)).toEqual([
    'http://a.example/b?c=1&d=2',
    'https://xhslink.com/a/b',
    'HTTPS://a.example/B',
  ]);
});

test.each([
  ['www.tiktok.com', 'TikTok'],
  ['www.m.facebook.com', 'Facebook'],
  ['m.www.facebook.com', 'Web'],
  ['blog.medium.com', 'Web'],
])('%s belongs to %s', (host, name) => expect(getPlatformFromDomain(host)).toBe(name));

test.each([
  [undefined, 'unnamed_file'],
  ['../../a\\b\0.pdf', '____a_b.pdf'],
  ['...', '_.'],
  [`${'a'.repeat(295)}.jpeg`, `${'a'.repeat(250)}.jpeg`],
])('a file named %j is called %s', (name, safe) => expect(sanitizeFileName(name)).toBe(safe));

test('the button says what is imported', () => {
  const labelOf = (item: SharedItem) => getImportActionLabel(processShareIntent(item));
  expect(labelOf({ files: photos(3) })).toBe('Import 3 Images');
  expect(labelOf({ files: photos(1) })).toBe('Import Image');
  expect(labelOf({ text: 'Rome' })).toBe('Create Trip');
});
