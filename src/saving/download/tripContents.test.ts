/*
 * Feeds hand-made trips, with gaps and repeats left in on purpose, to the functions that gather
 * points, ids and picture addresses. The last test gives a pool of async work items that take
 * different numbers of promise turns, so order and concurrency are measured without timers.
 */
import type { DayItinerary, Trip } from '@/records/trip';

import { mapWithConcurrency } from './mapWithConcurrency';
import {
  extractDayWaypoints,
  extractDestinationIds,
  extractImageUrls,
  extractOverviewWaypoints,
} from './tripContents';

const at = (latitude: number, longitude = 9) => ({ latitude, longitude });

test('a way leads over the places whose position is known', () => {
  const day: DayItinerary = {
    id: 1,
    location_to_start: at(1),
    destinations: [at(2), at(0), {}],
    location_for_sleep: 'Hotel Sole',
  };
  // The empty place and at(0) drop out, and so does a night that is only a name, which leaves 1
  // and 2.
  expect(extractDayWaypoints(day)).toEqual([at(1), at(2)]);
});

test.each([
  [5.00005, 2],
  [5.0002, 3],
])('a trip that ends at %d, beside its last day at 5, has %d points', (latitude, count) => {
  // 5.00005 lies within 0.0001 of the last day, so only 4 and 5 remain; 5.0002 lies beyond it and
  // becomes a third point.
  const trip: Trip = { id: 1, route: [at(4), at(5)], end_location: at(latitude) };
  expect(extractOverviewWaypoints(trip)).toHaveLength(count);
});

test('details and pictures are fetched once, and only where there are any', () => {
  const photos_with_attribution = [{ url: 'a' }, { url: '' }];
  const days: DayItinerary[] = [
    { id: 1, destinations: [{ id: 5, has_details: true, photos_with_attribution }, { id: 6 }] },
    { id: 2, location_to_start: { id: 5, has_details: true, photos_with_attribution } },
  ];
  const trip: Trip = {
    id: 1,
    styled_map_url: 'a',
    trip_summary_images: [
      { image_url: 'p', thumbnail_url: 't' },
      { status: 'pending', image_url: 'x' },
    ],
  };
  expect(extractDestinationIds(days)).toEqual([5]);
  const avatars = [
    { status: 'failed', image_url: 'y' },
    { status: 'completed', image_url: 'v' },
  ];
  expect(extractImageUrls(trip, days, avatars)).toEqual(['a', 'v', 'p', 't']);
});

test.each([
  [4, 4],
  [0, 1],
])('a limit of %d runs %d at once and keeps the order', async (limit, most) => {
  let running = 0;
  let seen = 0;
  const results = await mapWithConcurrency([3, 1, 2, 0, 5, 4], limit, async (item) => {
    seen = Math.max(seen, ++running);
    // Item 5 takes five turns and item 0 none, so they finish out of order.
    for (let i = 0; i < item; i++) await Promise.resolve();
    running--;
    return item * 2;
  });
  expect([results, seen]).toEqual([[6, 2, 4, 0, 10, 8], most]);
});
