import { hasScreen } from '@/core/ui/hasScreen';

import { getRouterPath, parseDeepLink } from './deepLink';
import { shouldSkipNavigation } from './navigationGuard';
import { isRootLaunchPath, redirectSystemPath } from './systemPath';

jest.mock('expo-router/_ctx', () => ({
  ctx: {
    keys: () => ['./_layout.tsx', './(tabs)/search.tsx', './public-trip/[shareToken]/index.tsx'],
  },
}));

test.each([
  ['mobile://trips/5', '/trip/5'],
  ['https://any.example/trips/5', '/trip/5'],
  ['https://any.example/trips/abc', null],
  ['https://any.example/trips/abc/public', '/public-trip/abc'],
  ['mobile://public_trips/a%2Fb/social_share', '/public-trip/a%2Fb/social-share'],
  // The router would break down on them.
  [
    'https://a.example/public_trips/abc/social_share?locale=de&avatar=anime',
    '/public-trip/abc/social-share?avatar=anime',
  ],
  ['https://a.example/AB12cd34/social_share?avatar=anime', '/short-url/AB12cd34?avatar=anime'],
  ['mobile://share/abc123%F0%9F%8E%89', '/nowhere'],
  ['mobile://share/abc%F0', '/nowhere'],
  ['mobile://share/$&x', '/public-trip/$&x'],
  ['mobile://departures/AB12cd', '/departure/AB12cd'],
  ['mobile://departures/AB12c', null],
  ['mobile://x/../../users/7/user_trip_preferences/42', null],
  ['https://a.example/users/7/user_trip_preferences/42/edit_plan', '/user-trip/42'],
  ['https://a.example/users/7', null],
  ['https://a.example/auth/callback', null],
  [
    'https://a.example/day_itineraries/12?tripId=5&tripType=user_trip&foo=1',
    '/day/12?tripId=5&tripType=user_trip',
  ],
  ['https://a.example/day/12?tripId=', '/day/12'],
  ['mobile://group-translate/join?d=eyJ2IjoxfQ', '/group-translate/join?d=eyJ2IjoxfQ'],
  ['https://a.example/watch/abc/', '/watch/abc'],
  ['https://a.example/watch/abc//', null],
  ['https://a.example/AB12cd', '/short-url/AB12cd'],
  ['https://a.example/AB12cd34/social_share', '/short-url/AB12cd34'],
  ['https://a.example/AB12cde', null],
  ['mobile://search?tab=flights', null],
])('the link %s opens %s', (link, path) => {
  const target = parseDeepLink(link);
  expect(target && getRouterPath(target)).toBe(path);
});

test('no screen takes what the router would break down on', () => {
  const paths = ['/public-trip/abc', '/public-trip/%F0%9F%8E%89', '/public-trip/%F0'];
  expect(paths.map(hasScreen)).toEqual([true, false, false]);
});

test('text that is no address opens nothing', () => {
  const said = jest.spyOn(console, 'error').mockImplementation();
  expect(parseDeepLink('trips/5')).toBeNull();
  said.mockRestore();
});

test('the links of our own pages are told from those of others', () => {
  jest.isolateModules(() => {
    const { setBuildValue } =
      require('@/platform/app/build') as typeof import('@/platform/app/build.node');
    setBuildValue('ownDomains', 'velmora.example, www.velmora.example');
    const { getOwnDomainDeepLinkPath } = require('./ownDomain') as typeof import('./ownDomain');
    expect(getOwnDomainDeepLinkPath('https://WWW.velmora.example/trips/5')).toBe('/trip/5');
    expect(getOwnDomainDeepLinkPath('https://velmora.example.evil.example/trips/5')).toBeNull();
    expect(getOwnDomainDeepLinkPath('no address')).toBeNull();
  });
});

test.each([
  ['mobile://', true, '/audio'],
  ['mobile://', false, 'mobile://'],
  ['/', true, '/audio'],
  ['https://velmora.example/?from=mail', true, '/audio'],
  ['mobile://expo-development-client/?url=http%3A%2F%2F10.0.0.2%3A8081', true, '/audio'],
  ['https://velmora.example/trips/5', true, '/trip/5'],
  ['mobile://public_trips/abc/social_share', true, '/public-trip/abc/social-share'],
  ['mobile://public_trips/abc', false, ''],
  ['https://velmora.example/about-us', false, 'https://velmora.example/about-us'],
  ['mobile://huawei-auth?code=1', false, ''],
  ['mobile://huawei-auth?code=1', true, '/audio'],
  ['mobile://checkout/flight?redirect_status=succeeded', false, ''],
  ['mobile://checkout/flight', true, '/audio'],
  ['/trip/5', true, '/trip/5'],
  ['/trips/5', false, '/trips/5'],
  ['/departures/AB12cd', false, '/departure/AB12cd'],
  ['/search', false, '/search'],
  ['/AB12cd/social_share', false, '/short-url/AB12cd'],
  ['/public_trips/abc/social_share', false, '/public-trip/abc/social-share'],
  ['/public_trips/abc?locale=de', false, '/public-trip/abc'],
  [
    '/public_trips/abc/social_share?locale=de&avatar=anime',
    true,
    '/public-trip/abc/social-share?avatar=anime',
  ],
  ['/share/abc123%F0%9F%8E%89', false, '/nowhere'],
])('the system path %s (at the start: %s) becomes %s', (path, initial, opened) => {
  expect(redirectSystemPath({ path, initial })).toBe(opened);
});

test('a link with a host is no plain start of the app', () => {
  expect(isRootLaunchPath('mobile://trips/5')).toBe(false);
});

test.each([
  ['/trip/5', {}, '/Trip/5/', undefined, undefined, true],
  ['/day/12', { tripId: '5' }, '/day/12', { tripId: '5' }, undefined, true],
  ['/day/12', { tripId: ['5', '6'] }, '/day/12', { tripId: '6' }, undefined, false],
  ['/day/12', {}, '/day/12', { tripId: '5' }, undefined, false],
  ['/public-trip/abc/social-share', {}, '/public-trip/abc', undefined, 'abc', true],
  ['/public-trip/abc/social-share', {}, '/public-trip/xyz', undefined, 'xyz', false],
])('on %s %j a link to %s %j', (currentPath, currentParams, incomingPath, query, token, skip) => {
  expect(
    shouldSkipNavigation({
      currentPath,
      currentParams,
      incomingPath,
      incomingQuery: query,
      incomingToken: token,
    }),
  ).toBe(skip);
});
