/*
 * Checks which mode getSegmentTransportInfo picks for a leg, first by a table of distances, words
 * and kinds of place, then for a locked choice. Both tests build their legs along one meridian, so
 * the difference in latitude alone sets the distance. Most rows sit just beside a threshold, such
 * as 99 and 101 km from an airport.
 */
import type { Place } from '@/records/trip';

import { getSegmentTransportInfo } from './legTransport';

/**
 * Length of one degree of latitude, about 111.19 km: the circumference of a globe 12,742 km
 * across, divided by 360.
 */
const KM_PER_DEGREE = (12_742 * Math.PI) / 360;
const airport: Place = { is_airport: true };
const station: Place = { is_train_station: true };
const busStop: Place = { types: ['bus_station'] };
const ferry: Place = { transit_hub_type: 'ferry_terminal' };
const view: Place = { en_name: 'Harbour View' };
/**
 * Holds "key" only as part of a longer word, so it must not count as a name by the water.
 */
const key: Place = { name: 'Keyboard Museum' };

// Without the outlines of the world's land the rules go by distance and by name.
test.each<[km: number, word: string | null, from: Place, to: Place, mode: string]>([
  [3, 'plane', airport, airport, 'flying'],
  [500, 'car', airport, {}, 'driving'],
  [801, 'car', {}, airport, 'flying'],
  [99, null, airport, {}, 'driving'],
  [101, null, airport, {}, 'flying'],
  [15, null, station, busStop, 'navigation'],
  [25, null, station, busStop, 'train'],
  [5, null, ferry, airport, 'boat'],
  [30, 'train', ferry, station, 'boat'],
  [30, 'car', {}, ferry, 'boat'],
  [5, 'car', ferry, busStop, 'driving'],
  [1600, null, {}, {}, 'flying'],
  [3, null, {}, view, 'boat'],
  [3, null, {}, key, 'bus'],
  [0.8, null, {}, {}, 'walking'],
  [0, null, {}, {}, 'navigation'],
  [30, null, {}, {}, 'navigation'],
  [0.5, 'car', {}, {}, 'walking'],
  [0.5, 'train', {}, {}, 'train'],
  [3, 'walking', {}, {}, 'driving'],
  [300, 'plane', {}, {}, 'driving'],
  [600, 'plane', {}, {}, 'flying'],
])('%d km by %p from %p to %p: %s', (km, word, from, to, mode) => {
  // One longitude is text and the other a number, so both forms have to give the same distance.
  const origin = { ...from, latitude: 0.5, longitude: '10' };
  const destination = { ...to, latitude: 0.5 + km / KM_PER_DEGREE, longitude: 10 };
  expect(getSegmentTransportInfo(origin, destination, word).mode).toBe(mode);
});

test('the mode that a traveller chose holds, but no plane flies to the next town', () => {
  const ends = (km: number) =>
    [
      { latitude: 0.5, longitude: 10 },
      { latitude: 0.5 + km / KM_PER_DEGREE, longitude: 10 },
    ] as const;
  const locked = { locked: true };
  expect(getSegmentTransportInfo(...ends(2000), 'car', [], locked)).toMatchObject({
    mode: 'driving',
    googleTravelMode: 'DRIVING',
    overridden: false,
    locked: true,
  });
  // The capitals must not matter. The lock is still reported, though 300 km is too short for a
  // plane and the mode changes.
  expect(getSegmentTransportInfo(...ends(300), 'PLANE', [], locked)).toMatchObject({
    mode: 'driving',
    overridden: true,
    locked: true,
  });
  // Without a word there is nothing to lock, so locked comes back false and the interests decide.
  expect(getSegmentTransportInfo(...ends(0.8), null, ['cruise'], locked)).toMatchObject({
    mode: 'boat',
    googleTravelMode: null,
    supportsDirections: false,
    locked: false,
  });
});
