import { plainRequest } from '../../../src/sentences/plainRequest';
import { isKindOfPlace } from '../../../src/sentences/readArgs';
import type { Position } from '../guide/distance';
import { allCities, restaurantsOf, stationsOf } from '../guide/places';
import type { CityRecord } from '../guide/places.types';
import { mayBeName } from '../words/ordinaryWords';
import { anyOf, plainText } from '../words/plainText';
import { guidePlaces, loose, namesOf } from './findPlaces';
import { knownNames } from './gazetteer';
import { townsNamedIn } from './readPlaces';

/** A district, a sight, a station or an airport. */
interface Spot extends Position {
  city: CityRecord;
}

interface Named {
  pattern: RegExp;
  spots: Map<string, Spot[]>;
}

let known: Named | null = null;

function load(): Named {
  if (known) return known;
  const spots: Named['spots'] = new Map();
  for (const city of allCities()) {
    const add = (name: string, { lat, lng }: Position) => {
      const namesakes = spots.get(name) ?? [];
      if (namesakes.every((spot) => spot.city !== city))
        spots.set(name, [...namesakes, { lat, lng, city }]);
    };
    for (const found of guidePlaces(city))
      if (found.type !== 'restaurant' && found.type !== 'hotel')
        for (const name of namesOf(found)) add(name, found.place);
    for (const place of [...stationsOf(city), ...city.airports]) add(loose(place.name), place);
    // Of many districts the guide only knows who cooks there, and where one sleeps.
    for (const place of [...restaurantsOf(city), ...city.stays])
      for (const name of namesOf({ type: 'area', place: { ...place, name: place.area } }))
        add(name, place);
  }
  for (const name of knownNames().places.keys()) spots.delete(name);
  return (known = { spots, pattern: new RegExp(anyOf([...spots.keys()]), 'gu') });
}

/** The words of a text that have become a plain name. */
function saidIn(text: string, name: string): string {
  const { text: plain, said } = plainRequest(text.replace(/['’.]/g, ''));
  const words = plainRequest(name).text;
  const from = plain.indexOf(words);
  return from < 0 ? name : said(from, from + words.length);
}

/** "Summer" is a palace only where it is written as a name. */
const isWritten = (name: string) =>
  /\p{Lu}|\P{Script=Latin}/u.test(name) || mayBeName(plainText(name));

/** "In der Nähe des Eiffelturms" */
const GENITIVE = /(?<=(?<!\p{L})des \p{L}{4,})e?s(?!\p{L})/gu;

/**
 * The district, sight or station of the guide that a text names, and what it calls it. Of namesakes the one
 * in a town that is named beside it is meant, and without one none: many towns have an old town.
 */
export function spotNamed(text: string): (Spot & { name: string }) | null {
  const { pattern, spots } = load();
  const plain = loose(text);
  const names = [plain, plain.replace(GENITIVE, '')].flatMap((words) => words.match(pattern) ?? []);
  for (const found of names) {
    const name = saidIn(text, found);
    const towns = townsNamedIn(text.replace(name, ' '));
    const isThere = ({ city }: Spot) =>
      !towns.length || towns.some((town) => town.type === 'city' && town.city === city);
    const [spot, another] = spots.get(found)!.filter(isThere);
    const isName = name === text || isWritten(name);
    if (spot && !another && isName && !isKindOfPlace(name)) return { ...spot, name };
  }
  return null;
}
