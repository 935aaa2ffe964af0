import type { TripStop } from '@/records/trip';

import { coverPhotoOf } from './coverPhoto';

const place = (name: string, ...types: string[]): TripStop => ({
  name,
  types,
  photos_with_attribution: [{ url: name }],
});
const table = place('dinner', 'indian_restaurant', 'restaurant', 'food');
const hotel = place('hotel', 'lodging');
const gate = { ...place('gate', 'airport'), transit_hub_type: 'airport' as const };
const market = place('market', 'market', 'food');
const town = place('town', 'locality');

test.each<[string | null, TripStop[], TripStop[][]]>([
  ['market', [table, hotel], [[table, hotel], [market]]],
  ['town', [gate, table, town], [[market]]],
  [null, [table], [[gate, table, hotel]]],
])('a trip shows as its cover: %s', (cover, route, days) => {
  const day_itineraries = days.map((destinations, id) => ({ id, destinations }));
  expect(coverPhotoOf({ id: 1, route, day_itineraries })).toBe(cover);
});
