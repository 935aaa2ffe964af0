import type { DayItinerary } from '@/records/trip';

import { overviewRoute } from './overviewRoute';

const at = (day_itinerary_id: number, longitude: number, more = {}) => ({
  name: `${day_itinerary_id}`,
  latitude: 0,
  longitude,
  day_itinerary_id,
  ...more,
});
const day = (id: number, more: Partial<DayItinerary> = {}): DayItinerary => ({ id, ...more });
const aboard = { overnight_aboard: true };
const told = (...args: Parameters<typeof overviewRoute>) =>
  overviewRoute(...args).map(({ longitude, leg_transportation_mode: mode, is_at_sea: sea }) =>
    [Math.round(Number(longitude)), mode, sea && 'at sea'].filter(Boolean).join(' '),
  );

const KM = 1 / 111.2;

test.each([
  [
    'days at sea share the way between their ports, also across the date line',
    [at(1, 170), at(4, -160)],
    [day(1, aboard), day(2, { ...aboard, at_sea: true }), day(3, aboard), day(4)],
    ['170', '-180 boat at sea', '-170 boat at sea', '-160 boat'],
  ],
  [
    'a day at sea without a port on one side has no place',
    [at(2, 5), at(3, 6)],
    [day(1, { at_sea: true }), day(2), day(3), day(4, { at_sea: true })],
    ['5', '6'],
  ],
  [
    'a day on land without a point is left out',
    [at(1, 5), at(3, 9)],
    [day(1), day(2), day(3, { transportation_mode: 'Train' })],
    ['5', '9 train'],
  ],
  [
    'nobody walks to another part of the town with their bags, unless they chose to',
    [at(1, 5), at(2, 5 + 12 * KM), at(3, 5 + 24 * KM), at(4, 5 + 49 * KM)],
    [
      ...[day(1), day(2, { transportation_mode: 'walking' })],
      day(3, { transportation_mode: 'walking', transportation_mode_locked: true }),
      day(4, { transportation_mode: 'walking' }),
    ],
    ['5', '5 car', '5 walking', '5 walking'],
  ],
  [
    'what the route says of a leg holds',
    [at(1, 5), at(2, 9, { leg_transportation_mode: 'plane' })],
    [day(1), day(2, { transportation_mode: 'walking' })],
    ['5', '9 plane'],
  ],
  [
    'a route that goes back and forth between the days stays as it is',
    [at(2, 5), at(1, 9)],
    [day(1, aboard), day(2)],
    ['5', '9'],
  ],
])('%s', (_what, route, days, expected) => {
  expect(told(route, days)).toEqual(expected);
});
