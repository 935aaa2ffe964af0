import { clock } from '@/platform/clock/clock';
import { setPage } from '@/platform/pages/pageReader.node';

import { isReadHere, readSocialPage } from './readSocialPage';

test.each([
  ['HTTPS://WWW.Instagram.com/p/Cx81bZ/', true],
  ['https://vm.tiktok.com/ZM1/', true],
  ['https://x.com/maya/status/1', true],
  ['https://threads.net', false],
  ['https://notx.com/a', false],
  ['https://blog.example/?next=https://x.com/a', false],
  ['https://www.youtube.com/watch?v=1', false],
])('%s', (link, expected) => expect(isReadHere(link)).toBe(expected));

const post = (length: number, sign = 'a') => ({
  title: 'Porto',
  author: 'maya',
  text: sign.repeat(length),
});
const LINK = 'https://x.com/maya/status/1';

test.each<[string, string | Error, unknown]>([
  ['a post', JSON.stringify(post(100)), post(100)],
  ['a post in Japanese', JSON.stringify(post(50, '旅')), post(50, '旅')],
  ['a page that only asks to sign in', JSON.stringify(post(99)), null],
  ['a page that fails in the script', 'null', null],
  ['no JSON', '<html>', null],
  ['a page that has crashed', new Error('The page has crashed'), null],
])('%s', async (_, found, expected) => {
  jest.spyOn(console, 'warn').mockImplementation();
  setPage(found);
  expect(await readSocialPage(LINK)).toEqual(expected);
});

test('a page that never ends loading keeps nobody waiting for long', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  setPage('silence');
  const read = readSocialPage(LINK);
  await clock.advance(30_000);
  expect(await read).toBeNull();
});
