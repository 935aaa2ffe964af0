import { isFromTrip, withoutSellers } from './afterPurchase';

const HOTELS = ['search/hotel-results', 'search/hotel-detail', 'checkout/hotel'];

test.each([
  [['(tabs)', 'user-trip/[id]/index', ...HOTELS], 'user-trip/[id]/index', true],
  [['(tabs)', ...HOTELS], '(tabs)', false],
  [HOTELS, undefined, false],
])('after a purchase, %j lead back to %s', (names, below, isTrip) => {
  const routes = names.map((name) => ({ name }));
  const left = withoutSellers({ routes, index: routes.length - 1 });
  expect(left.routes.slice(-2).map(({ name }) => name)).toEqual(
    [below, 'checkout/hotel'].filter(Boolean),
  );
  expect(left.routes[left.index]).toBe(routes.at(-1));
  expect(isFromTrip(left)).toBe(isTrip);
});
