import { readFileSync } from 'node:fs';
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { dialog } from '@/core/ui/dialog';

import { resolveShortLink } from './link/resolveShortLink';
import { qrPicture } from './qrPicture';
import { setTripPublic, sharingNews } from './setTripPublic';
import { filmPageOf, tripLinkOf } from './tripLink';

const page = 'https://velmora.example/public_trips/abc';

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation();
});

test.each([
  [{ is_public: true, shareable_url: page, share_token: 'abc' }, page],
  [{ is_public: false, shareable_url: page, share_token: 'abc' }, null],
  [{ shareable_url: 'javascript:alert(1)' }, null],
  [{ is_public: true, share_token: 'a/b' }, expect.stringMatching(/\/public_trips\/a%2Fb$/)],
])('the link of %j is %s', (trip, link) => {
  expect(tripLinkOf(trip)).toEqual(link);
});

test.each([
  [{ social_share_url: `${page}/social_share`, short_token: 'AB12cd' }, `${page}/social_share`],
  [{ short_token: 'AB12cd', share_token: 'abc' }, expect.stringMatching(/\/AB12cd\/social_share$/)],
  [{ share_token: 'a/b' }, expect.stringMatching(/\/public_trips\/a%2Fb\/social_share$/)],
  [{ is_public: false, short_token: 'AB12cd' }, null],
])('the film of %j is at %s', (trip, link) => {
  expect(filmPageOf(trip)).toEqual(link);
});

test('a camera reads the link from the picture of its code', async () => {
  const wasmBinary = readFileSync(require.resolve('zxing-wasm/reader/zxing_reader.wasm'));
  await prepareZXingModule({
    overrides: { wasmBinary: new Uint8Array(wasmBinary).buffer },
    fireImmediately: true,
  });
  const [code] = await readBarcodes(qrPicture(page));
  expect(code?.text).toBe(page);
});

test('a trip counts as public only when the backend says so', async () => {
  session.store.setState({ token: 't', user: { id: 7, anonymous: false } });
  const told = jest.spyOn(dialog, 'notice').mockImplementation();
  const news = jest.fn();
  sharingNews.listen(news);
  scriptBackend({
    'PATCH /users/7/user_trip_preferences/5/make_public.json': [
      [200, { success: false, error: 'Not yet' }],
      'lost',
      [200, { success: true, is_public: true, shareable_url: page }],
    ],
  });
  expect([await setTripPublic(5, true), await setTripPublic(5, true)]).toEqual([null, null]);
  expect(told.mock.calls.map(([, text]) => text)).toEqual(['Not yet', expect.any(String)]);
  expect(news).not.toHaveBeenCalled();
  const sharing = { is_public: true, shareable_url: page };
  expect(await setTripPublic(5, true)).toEqual(sharing);
  expect(news).toHaveBeenCalledWith({ tripId: 5, sharing });
});

test.each([
  ['AB12cd', { type: 'user_trip', share_token: 'a/b' }, '/public-trip/a%2Fb?type=user_trip'],
  ['AB12cd34', { share_token: 'abc' }, '/public-trip/abc?type='],
  ['AB12cd', { type: 'destination', share_token: 'abc' }, '/destination/abc'],
  ['AB12cd', { type: 'departure', short_token: 'XY12zz' }, '/departure/XY12zz'],
  ['AB12cd', { type: 'departure' }, null],
  ['AB12cde', {}, null],
  ['AB12-d', {}, null],
])('the code %s, which stands for %j, opens %s', async (code, answer, path) => {
  const { names } = scriptBackend({ [`GET /${code}.json`]: [200, answer] });
  expect(await resolveShortLink(code)).toBe(path);
  expect(names()).toHaveLength(/^\w{6}(\w\w)?$/.test(code) ? 1 : 0);
});

test('what the backend can’t resolve is followed as in a browser', async () => {
  const leadTo = (url: string) => {
    globalThis.fetch = async (input) =>
      String(input).endsWith('.json')
        ? new Response('{}', { status: 500 })
        : Object.defineProperty(new Response(''), 'url', { value: url });
  };
  leadTo(`${page}?from=mail`);
  expect(await resolveShortLink('AB12cd')).toBe('/public-trip/abc');
  leadTo('https://velmora.example/destinations/xyz/with_public_trips');
  expect(await resolveShortLink('AB12cd')).toBe('/destination/xyz');
  leadTo('https://velmora.example/AB12cd');
  expect(await resolveShortLink('AB12cd')).toBeNull();
  scriptBackend({ 'GET /AB12cd.json': 'lost', 'GET /AB12cd': 'lost' });
  await expect(resolveShortLink('AB12cd')).rejects.toThrow();
});
