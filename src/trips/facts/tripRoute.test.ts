import type { DayItinerary, Trip } from '@/records/trip';

import { getRoutePointsForDisplay } from './routeRows';
import { alignRouteToDays, getMapRouteForTrip } from './tripRoute';

const days: DayItinerary[] = [
  { id: 1, name: 'Port' },
  { id: 2, overnight_aboard: true },
  { id: 3 },
];
const at = (...ids: number[]) => ids.map((day_itinerary_id) => ({ day_itinerary_id }));

test('days without a point get a filler, at sea after a night aboard', () => {
  const { points, byDay } = alignRouteToDays(at(1), days);
  expect(byDay).toBe(true);
  expect(points.map((point) => point.icon_name)).toEqual([undefined, 'water', 'water']);
  expect(alignRouteToDays(at(2), days).points[0]).toMatchObject({
    name: 'Port',
    icon_name: 'stop',
  });
});

test.each([
  ['two points on a day', at(1, 1), days],
  ['points out of order', at(3, 1), days],
  ['a point of another trip', at(1, 9), days],
  ['equal days', at(1), [days[0], days[0]]],
])('a route with %s stays as it came', (_name, route, tripDays) => {
  expect(alignRouteToDays(route, tripDays)).toEqual({
    points: route,
    days: tripDays,
    byDay: false,
  });
});

test('a watched trip draws its newest check-ins in order', () => {
  const day_itineraries = Array.from({ length: 40 }, (_, i) => ({
    id: i + 1,
    day_index: 40 - i,
    recent_visited_location: { latitude: 0, longitude: 9 },
  }));
  // Long trips keep their days in chapters.
  for (const days of [{ day_itineraries }, { trip_sections: [{ id: 1, day_itineraries }] }]) {
    const points = getMapRouteForTrip({ id: 1, is_watch_over_me: true, ...days } as Trip);
    expect(points).toHaveLength(35);
    expect([points[0].day_itinerary_id, points[34].day_itinerary_id]).toEqual([35, 1]);
  }
});

test('what has to be seen is never hidden in the middle of a long route', () => {
  const route = [...'ABCDEFGHIJ'].map((name) => ({ name }));
  const told = (wanted: string) =>
    getRoutePointsForDisplay(route, false, ({ name }) => wanted.includes(name!))
      .map((row) => (row.isExpandButton ? `+${row.hiddenCount}` : row.name))
      .join('');
  expect(['', 'B', 'G', 'J', 'I'].map(told)).toEqual([
    'ABCDE+4J',
    'ABCDE+4J',
    'ABCDEFG+2J',
    'ABCDE+4J',
    'ABCDEFGHIJ',
  ]);
});

test.each([
  [6, 6, 6, undefined],
  [7, 7, 7, undefined],
  [8, 7, 9, 2],
  [10, 7, 11, 4],
])('a route of %i points takes %i rows, opened %i', (count, closed, open, hidden) => {
  const route = Array.from({ length: count }, () => ({ name: 'Port' }));
  const closedRows = getRoutePointsForDisplay(route, false);
  const openRows = getRoutePointsForDisplay(route, true);
  expect([closedRows.length, openRows.length]).toEqual([closed, open]);
  const button = closedRows.find((row) => row.isExpandButton);
  expect(button && 'hiddenCount' in button ? button.hiddenCount : undefined).toBe(hidden);
  expect(closedRows.at(-1)?.originalIndex).toBe(count - 1);
  if (hidden) expect(openRows[5]).toMatchObject({ id: 'collapse-button', isCollapse: true });
});
