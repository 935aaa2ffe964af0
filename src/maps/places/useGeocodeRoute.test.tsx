/*
 * Tests the two halves of the route lookup: withFoundStops, which decides whether a found place is
 * near enough to be believed, and the hook, which asks for missing stops over a mocked fetch.
 */
import { renderHook, waitFor } from '@testing-library/react-native';

import { useGeocodeRoute, withFoundStops } from './useGeocodeRoute';

/** So many kilometres north of the first stop. */
const at = (km: number) => ({ latitude: 40 + km / 111.195, longitude: 5 });
const route = (span: number) => [
  { name: 'Start', ...at(0) },
  { name: 'Lost' },
  { name: 'Lost', stop_kind: 'custom' },
  { name: 'End', ...at(span) },
];

// The limit is the larger of 50 km and 1.5 times the span. A span of 20 gives 50, and a place at
// 69 is 49 from the end; a span of 100 gives 150, and 249 is 149 from it.
test.each([
  ['a short route takes in what is 49 km away', 20, 69, true],
  ['but not its namesake 51 km away', 20, 71, false],
  ['a long one takes in what is half as far again as it is long', 100, 249, true],
  ['and nothing beyond', 100, 251, false],
])('%s', (_, span, found, isThere) => {
  const stops = withFoundStops(route(span), { Lost: at(found) });
  // The custom stop stays without a position although it shares its name with the one that was
  // found.
  expect(stops.map(({ latitude }) => latitude !== undefined)).toEqual([true, isThere, false, true]);
});

test('a draft gets its stops one by one, and those that nobody knows stay away', async () => {
  const names: Record<string, number> = { Market: 3, Harbour: 4 };
  const asked = jest.spyOn(globalThis, 'fetch').mockImplementation(async (address) => {
    const km = names[new URL(String(address)).searchParams.get('place_name') ?? ''];
    const body = km ? { lat: at(km).latitude, lng: at(km).longitude } : {};
    return Response.json(body, { status: km ? 200 : 404 });
  });
  const draft = [{ name: 'Start', ...at(0) }, { name: 'Market' }, { name: 'Nowhere' }];
  const { result, rerender } = renderHook(
    (route: typeof draft) => useGeocodeRoute(route, { lookUpMissing: true }),
    { initialProps: draft },
  );
  const located = () =>
    result.current.geocodedRoute.flatMap(({ name, latitude }) => (latitude ? name : []));
  const settled = () => waitFor(() => expect(result.current.isGeocoding).toBe(false));
  expect([located(), result.current.isGeocoding]).toEqual([['Start'], true]);
  await settled();
  expect(located()).toEqual(['Start', 'Market']);

  rerender([...draft, { name: 'Harbour' }]);
  await settled();
  expect(located()).toEqual(['Start', 'Market', 'Harbour']);
  // One request for each of the three names: Nowhere is still missing when Harbour is added, but
  // must not reach the network again.
  expect(asked).toHaveBeenCalledTimes(3);
});
