import { contrastOf, READABLE } from '@/core/ui/contrast.testkit';
import type { RoutePoint } from '@/records/trip';

import { MARKER_NUMBER_COLOR } from './getMarkerColor';
import { buildMarkerGroups } from './markerGroups';

const at = (place: number, more: RoutePoint = {}): RoutePoint => ({
  name: `Place ${place}`,
  latitude: 38 + place / 100,
  longitude: '-9.1',
  ...more,
});
const own = (place: number, key: string) =>
  at(place, { name: 'Beach', stop_kind: 'custom', stop_key: key });

const numbers = (...[route, look]: [RoutePoint[], Parameters<typeof buildMarkerGroups>[1]?]) =>
  buildMarkerGroups(route, look).map(
    ({ displayNumber, routeIndices, isTonight }) =>
      `${isTonight ? 'bed' : displayNumber}:${routeIndices.join()}`,
  );

const days = [{ id: 71 }, { id: 72 }, { id: 73 }];
const onDay = (place: number, day_itinerary_id: number) => at(place, { day_itinerary_id });

test.each<[string, string[], string[]]>([
  ['stops at one place share a marker', numbers([at(1), at(2), at(1)]), ['1+:0,2', '2:1']],
  [
    'a stop without a position keeps its number, as in the list',
    numbers([at(1), { name: 'Somewhere' }, at(3)]),
    ['1:0', '3:2'],
  ],
  [
    'places of the traveller with one name stay apart',
    numbers([own(1, 'c:1'), own(2, 'c:2')]),
    ['1:0', '2:1'],
  ],
  [
    'a trip counts days, and two stops of one day need no plus',
    numbers([onDay(1, 71), onDay(1, 71), onDay(2, 73)], { days }),
    ['1:0,1', '3:2'],
  ],
  [
    "the night's stay has a bed, and the stops behind it move up",
    numbers([at(1), at(2, { stop_key: 'd:5' }), at(3)], {
      tonight: { id: 71, stay: { stop_key: 'd:5' } },
    }),
    ['1:0', 'bed:1', '2:2'],
  ],
  [
    'a stay that was not placed marks nothing',
    numbers([at(1, { stop_key: 'd:5' })], {
      tonight: { id: 71, stay: { stop_key: 'd:5', located: false } },
    }),
    ['1:0'],
  ],
])('%s', (_, found, expected) => expect(found).toEqual(expected));

test('the first and the last stop have colours of their own, on which numbers can be read', () => {
  const colors = buildMarkerGroups([at(1), at(2), at(3), at(4)]).map((g) => g.color);
  expect(colors[1]).toBe(colors[2]);
  expect(new Set(colors).size).toBe(3);
  for (const color of colors)
    expect(contrastOf(color, MARKER_NUMBER_COLOR)).toBeGreaterThan(READABLE);
});
