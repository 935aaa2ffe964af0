import { tabOf } from './tabs';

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
