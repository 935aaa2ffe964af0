/*
 * Compares every town name in the two JSON lists with the guide's own names, because trains.ts
 * looks its stations up by exact name.
 */
import { allCities } from '../guide/places';
import { listedTowns, townNamed } from '../guide/towns';
import { plainText } from '../words/plainText';
import links from './links.json';
import trains from './trains.json';

test('every way that we know joins towns by the names that they have in trips', () => {
  const known = new Set([
    ...allCities().map(({ city }) => city),
    ...listedTowns().map(({ name }) => name),
  ]);
  // A lookup that lands on a differently spelled name still counts as unknown.
  const isTown = (name: string) =>
    known.has(name) || townNamed(plainText(name), { countries: [] })?.name === name;
  const named = [...links, ...trains.links].flatMap(([from, to]) => [String(from), String(to)]);
  expect([...named, ...trains.withoutRails].filter((name) => !isTown(name))).toEqual([]);
});
