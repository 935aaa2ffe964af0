/*
 * Checks waterCrossing against the real outlines for pairs of well-known places, each in both
 * directions. The module under test keeps its data in module state, so order matters: the answers
 * without data are taken while this file loads, and the table's first row then loads the outlines
 * for all the rows after it.
 */
import world from './data/landmasses.json';
import { getLandmassVersion, landmassAt, setLandmassData, waterCrossing } from './landmass';

/**
 * Takes text too, as Naples is given below, because positions may arrive as strings and must be
 * read like numbers.
 */
const at = (latitude: number | string, longitude: number | string) => ({ latitude, longitude });
const places = {
  athens: at(37.98, 23.73),
  capri: at(40.55, 14.24),
  calais: at(50.95, 1.86),
  copenhagen: at(55.68, 12.57),
  dover: at(51.13, 1.31),
  dublin: at(53.35, -6.26),
  hamburg: at(53.55, 9.99),
  helsinki: at(60.17, 24.94),
  holyhead: at(53.31, -4.63),
  hongKong: at(22.28, 114.16),
  keyWest: at(24.56, -81.78),
  liverpool: at(53.4, -2.98),
  lisbon: at(38.72, -9.14),
  malmo: at(55.6, 13.0),
  manhattan: at(40.78, -73.96),
  messina: at(38.19, 15.55),
  miami: at(25.77, -80.19),
  naples: at('40.85', '14.27'),
  newark: at(40.73, -74.17),
  nuuk: at(64.18, -51.72),
  palma: at(39.57, 2.65),
  barcelona: at(41.39, 2.17),
  porto: at(41.15, -8.61),
  reggio: at(38.11, 15.65),
  santorini: at(36.42, 25.43),
  sapporo: at(43.06, 141.35),
  shenzhen: at(22.54, 114.06),
  sisimiut: at(66.94, -53.67),
  tallinn: at(59.44, 24.75),
  tokyo: at(35.68, 139.77),
  venice: at(45.434, 12.339),
  mestre: at(45.49, 12.24),
  istanbul: at(41.01, 28.98),
  kadikoy: at(40.99, 29.03),
};

/**
 * Worked out here and not inside the test, so that no test can have loaded the data before,
 * whichever of them is run.
 */
const atFirst = [waterCrossing(places.dublin, places.holyhead), landmassAt(1, 1)];
test('nothing is known before the data is loaded', () => {
  expect(atFirst).toEqual([null, null]);
});

test.each([
  ['lisbon', 'porto', 'land'],
  ['dover', 'calais', 'land'],
  ['copenhagen', 'malmo', 'land'],
  ['copenhagen', 'hamburg', 'land'],
  ['manhattan', 'newark', 'land'],
  ['miami', 'keyWest', 'land'],
  ['tokyo', 'sapporo', 'land'],
  ['hongKong', 'shenzhen', 'land'],
  ['venice', 'mestre', 'land'],
  ['istanbul', 'kadikoy', 'land'],
  ['dublin', 'holyhead', 'water'],
  ['naples', 'capri', 'water'],
  ['athens', 'santorini', 'water'],
  ['messina', 'reggio', 'water'],
  ['barcelona', 'palma', 'water'],
  ['helsinki', 'tallinn', 'water'],
  ['nuuk', 'sisimiut', 'roadless'],
] as const)('between %s and %s lies %s', (from, to, expected) => {
  // The version is 0 until data is set, so the outlines are read once and not for each row.
  if (!getLandmassVersion()) setLandmassData(world);
  expect(waterCrossing(places[from], places[to])).toBe(expected);
  // The way back must give the same answer. For two spots on one outline, waterCrossing sorts them
  // into one key, so this call gets the remembered result.
  expect(waterCrossing(places[to], places[from])).toBe(expected);
});
