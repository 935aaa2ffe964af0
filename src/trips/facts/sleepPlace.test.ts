/*
 * Checks which places can stand as a night's stay, and which of those are lodgings and not towns.
 * The two booleans of a row are the expected `isValidSleepPlace` and `isLodging`.
 */
import { isLodging, isValidSleepPlace, sleepPlaceNameOf } from './sleepPlace';

/**
 * The "c:" key makes it a traveller's own place, which needs a position and also a sleep mark or a
 * lodging icon.
 */
const own = { stop_key: 'c:4', latitude: '46.1', longitude: 7 };

test.each([
  ['a hotel', { id: 1, place_id: 'p', types: ['hotel'] }, true, true],
  ['a town', { id: 1, place_id: 'p', en_types: ['locality'], types: ['hotel'] }, true, false],
  ['a hotel that no map knows', { id: 1, types: ['hotel'] }, false, true],
  ['a museum', { id: 1, place_id: 'p', types: 'museum, point_of_interest' }, false, false],
  ['a marked own place', { ...own, sleep_marked: true }, true, true],
  ['an own campsite', { ...own, icon_key: 'campsite' }, true, true],
  ['any own place', own, false, false],
  ['an own place nowhere', { ...own, longitude: '', sleep_marked: true }, false, false],
  ['a bare name', 'Hotel Sole', false, false],
])('%s as the night', (_name, place, valid, lodging) => {
  expect(isValidSleepPlace(place)).toBe(valid);
  expect(isLodging(place)).toBe(lodging);
});

test('older records hold the name alone', () => {
  expect(sleepPlaceNameOf('Hotel Sole')).toBe('Hotel Sole');
});
