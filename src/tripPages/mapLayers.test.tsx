import type { ShownMap } from '@/maps/view/mapLayer.types';
import type { Trip, TripKind } from '@/records/trip';

import type { DayPage } from './day/day.types';
import { dayMapLayers, tripMapLayers } from './mapLayers';
import type { Overview } from './overview/overview.types';

const link = { watch_over_me_share_token: 'w' };

test.each<[string, TripKind, Partial<Trip>, boolean]>([
  ["one's own trip", 'user_trip', { ...link, watch_over_me_can_watch: false }, true],
  ['a shared trip', 'public_trip', {}, true],
  ['the plan of somebody who is watched over', 'public_trip', link, false],
])('whether markers open the days of %s', (_, tripType, fields, opens) => {
  const map = { page: { trip: { id: 1, ...fields }, tripType } } as ShownMap<Overview>;
  expect(tripMapLayers.find(({ key }) => key === 'daysHere')!.when(map)).toBe(opens);
});

// Those under the id of such a day belong to another trip.
test.each<[string, TripKind, Trip['public_source'], boolean]>([
  ["one's own trip", 'user_trip', undefined, true],
  ['a shared trip', 'public_trip', 'user_trip_preference', true],
  ['a shared plan that nobody keeps', 'public_trip', 'trip', false],
])('whether %s has pins', (_, tripType, public_source, has) => {
  const map = { page: { trip: { id: 1, public_source }, tripType } } as ShownMap<DayPage>;
  expect(dayMapLayers.find(({ key }) => key === 'pins')!.when(map)).toBe(has);
});
