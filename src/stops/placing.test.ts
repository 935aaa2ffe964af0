import type { DayItinerary, TripStop } from '@/records/trip';

import { type NightStay, modeFor, placingOf, stayActionOf } from './placing';
import { plainCoordinates, shareMessage } from './sharedPlace';

const at = { latitude: 38.7, longitude: -9.1 };
const hotel: TripStop = { ...at, stop_key: 'd:1', name: 'Hotel', types: ['lodging'] };

test('a new stay replaces a bed, never a booking, a town or a sight', () => {
  const nowhere = { ...hotel, latitude: null };
  const stops = [hotel, { ...hotel, booking: {} }, { ...hotel, types: ['museum'] }, nowhere];
  expect(stops.map(stayActionOf)).toEqual(['replace', 'add', 'add', 'set_location']);
});

const night = { stop: hotel, action: 'replace' } as NightStay;
const unlocated = { stop: hotel, action: 'set_location' } as NightStay;
test.each([
  [undefined, night, true, true, 'pin'],
  [undefined, night, false, true, 'stop'],
  [undefined, unlocated, false, true, 'stay'],
  ['stay', null, true, true, 'stop'],
  ['hotel', night, true, true, 'hotel'],
  ['hotel', night, true, false, 'stay'],
  ['hotel', null, true, true, 'stop'],
] as const)(
  'the sheet asked for %s opens in a mode that fits: %#',
  (asked, stay, canAddPins, canSearchHotels, mode) => {
    expect(modeFor(asked, stay, { canAddPins, canSearchHotels })).toBe(mode);
  },
);

test('a sheet finds its stop again once the backend has given that a key', () => {
  const rights = { canAddPins: true, canSearchHotels: true };
  const find = (stop: TripStop) => {
    const day: DayItinerary = { id: 1, destinations: [stop] };
    return placingOf({ kind: 'locate', stopKey: 'c:p-k1' }, day, null, rights)?.stop?.stop_key;
  };
  expect(find({ stop_key: 'c:p-k1' })).toBe('c:p-k1');
  expect(find({ stop_key: 'c:7', client_key: 'k1' })).toBe('c:7');
  expect(find({ stop_key: 'c:8', client_key: 'k2' })).toBeUndefined();
});

test('other apps can read where a shared place is', () => {
  const camp = { name: 'Camp', latitude: -2.730201, longitude: 34.913502 };
  expect(shareMessage(camp).split('\n')).toEqual([
    'Camp',
    '-2.73020, 34.91350',
    expect.stringMatching(/^Plus Code: \w{8}\+\w\w$/),
    'https://www.google.com/maps/search/?api=1&query=-2.730201,34.913502',
  ]);
  expect(plainCoordinates({ latitude: 0, longitude: 180 })).toBe('0.00000, 180.00000');
});
