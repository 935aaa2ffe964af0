import { type HeldScreen, showsTabs, tabBehind, tabOf } from './tabs';

test.each([
  ['/', undefined, '/'],
  ['/public-trip/abc', undefined, '/'],
  ['/day/5', 'public_trip', '/'],
  ['/day/5', 'user_trip', '/my-trips'],
  ['/day/5', undefined, '/my-trips'],
  ['/search/flight-results', undefined, '/audio'],
  ['/notifications', undefined, undefined],
])('%s of a %s belongs to the tab %s', (path, tripType, route) => {
  expect(tabOf(path, tripType)?.route).toBe(route);
});

test.each([
  ['/user-trip/5/generate-summary', false],
  ['/user-trip/5', true],
])('beside a fold, %s has the tabs: %s', (path, expected) => {
  expect(showsTabs(path, true)).toBe(expected);
  expect(showsTabs(path, false)).toBe(true);
});

const tabs = (name: string): HeldScreen => ({
  name: '(tabs)',
  state: { index: 1, routes: [{ name: 'plan' }, { name }] },
});
const hotels = [{ name: 'search/hotel-results' }, { name: 'search/hotel-detail' }];

test.each<[string, HeldScreen[], string | undefined]>([
  ['the tab of my trips', [tabs('my-trips')], '/my-trips'],
  ['a trip', [tabs('index'), { name: 'user-trip/[id]/index' }], '/my-trips'],
  [
    'a shared day',
    [tabs('audio'), { name: 'day/[dayId]', params: { tripType: 'public_trip' } }],
    '/',
  ],
  ['the first tab', [tabs('index')], '/'],
  ['the form', [tabs('search')], '/audio'],
  ['a link', [], undefined],
])('hotels found from %s stay in its tab', (_, below, route) => {
  const root = { name: '__root', state: { routes: [...below, ...hotels] } };
  expect(tabBehind({ routes: [root] })?.route).toBe(route);
});
