import { parseDeepLink } from './deepLink';
import {
  parseDevGotoUrl,
  parseDevOpenPinUrl,
  parseDevPictureUrl,
  parseDevPinHereUrl,
} from './devLinks';

jest.mock('expo-router/_ctx', () => ({
  ctx: { keys: () => ['./_layout.tsx', './(tabs)/search.tsx', './day/[dayId].tsx'] },
}));

const DAY = { dayId: 12, page: '/day/12?tripId=5&tripType=user_trip' };
const PICTURE = 'https://a.example/menu.jpg';

test.each([
  ['goto?path=/search?tab=flights', '/search?tab=flights'],
  ['goto?path=%2Fday%2F12%3FtripId%3D5', '/day/12?tripId=5'],
  ['goto?path=/nowhere', null],
  ['goto?path=https://evil.example/search', null],
  ['goto?path=//evil.example', null],
  ['goto', null],
  [`dev-picture?url=${PICTURE}`, { url: PICTURE, to: 'en' }],
  [`dev-picture?url=${PICTURE}&from=zh&to=de`, { url: PICTURE, from: 'zh', to: 'de' }],
  [`dev-picture?url=${PICTURE}&to=elvish`, null],
  ['dev-picture?url=file:///data/secret.jpg', null],
  [
    'dev-pin-here?tripId=5&dayId=12&latitude=38.71&longitude=-9.14',
    { ...DAY, at: { latitude: 38.71, longitude: -9.14 } },
  ],
  ['dev-pin-here?tripId=5&dayId=12&latitude=98&longitude=-9.14', null],
  ['dev-pin-here?tripId=5&dayId=../1&latitude=38.71&longitude=-9.14', null],
  ['dev-open-pin?tripId=5&dayId=12&icon=ice_cream', { ...DAY, icon: 'ice_cream' }],
  ['dev-open-pin?tripId=5&dayId=12&icon=Ice%20cream', null],
])('developers open mobile://%s', (rest, opened) => {
  const link = `mobile://${rest}`;
  const parsers = [parseDevGotoUrl, parseDevPictureUrl, parseDevPinHereUrl, parseDevOpenPinUrl];
  expect(parsers.map((parse) => parse(link)).find(Boolean) ?? null).toEqual(opened);
  expect(parseDeepLink(link)).toMatchObject({ screen: 'dev/link', query: { link } });
});

test('travellers open none of them', () => {
  jest.isolateModules(() => {
    const { setBuildValue } =
      require('@/platform/app/build') as typeof import('@/platform/app/build.node');
    setBuildValue('envName', 'production');
    const { parseDeepLink } = require('./deepLink') as typeof import('./deepLink');
    expect(parseDeepLink('mobile://goto?path=/search')).toBeNull();
  });
});
