import { isKindOfPlace } from '../../../src/sentences/readArgs';
import type { Position } from '../guide/distance';
import { allCities, restaurantsOf, stationsOf } from '../guide/places';
import type { CityRecord } from '../guide/places.types';
import { mayBeName } from '../words/ordinaryWords';
import { anyOf, plainText } from '../words/plainText';
import { guidePlaces, loose, namesOf } from './findPlaces';
import { knownNames } from './gazetteer';
import { saidIn, townsSaid } from './townsSaid';

/** A district, a sight, a station or an airport. */
interface Spot extends Position {
  city: CityRecord;
}

interface Named {
  pattern: RegExp;
  spots: Map<string, Spot[]>;
}

let known: Named | null = null;

/** All of a city that has a name and isn't a table or a bed. */
function placesIn(city: CityRecord): (Parameters<typeof namesOf>[0] & { place: Position })[] {
  const isSpot = ({ type }: { type: string }) => type !== 'restaurant' && type !== 'hotel';
  // "Heathrow Airport" is London's.
  const stops = [...stationsOf(city), ...city.airports].flatMap((stop) => [
    stop,
    { ...stop, name: stop.name.replace(`${city.city} `, '') },
  ]);
  // Of many districts the guide only knows who cooks there, and where one sleeps.
  const districts = [...restaurantsOf(city), ...city.stays].map(({ area, lat, lng }) => {
    return { name: area, lat, lng };
  });
  return [
    ...guidePlaces(city).filter(isSpot),
    ...[...stops, ...districts].map((place) => ({ type: 'area' as const, place })),
  ];
}

function load(): Named {
  if (known) return known;
  const spots: Named['spots'] = new Map();
  for (const city of allCities())
    for (const found of placesIn(city))
      for (const name of namesOf(found)) {
        const namesakes = spots.get(name) ?? [];
        const { lat, lng } = found.place;
        if (namesakes.every((spot) => spot.city !== city))
          spots.set(name, [...namesakes, { lat, lng, city }]);
      }
  for (const name of knownNames().places.keys()) spots.delete(name);
  return (known = { spots, pattern: new RegExp(anyOf([...spots.keys()]), 'gu') });
}

/** "Summer" is a palace only where it is written as a name. */
const isWritten = (name: string) => /[\p{Lu}\p{Lo}]/u.test(name) || mayBeName(plainText(name));

/** "In der Nähe des Eiffelturms" */
const GENITIVE = /(?<=(?<!\p{L})des \p{L}{4,})e?s(?!\p{L})/gu;

/**
 * The district, sight or station of the guide that a text names, and what it calls it. Of namesakes the one
 * in a town that is named beside it is meant, and without one none: many towns have an old town.
 */
export function spotNamed(text: string): (Spot & { called: string }) | null {
  const { pattern, spots } = load();
  const plain = loose(text);
  const names = [plain, plain.replace(GENITIVE, '')].flatMap((words) => words.match(pattern) ?? []);
  for (const name of names) {
    const called = saidIn(text, name);
    if (!isWritten(called) || isKindOfPlace(called, text)) continue;
    // "Gare de Lyon" is in Paris.
    const towns = townsSaid(text.replace(called, ' '));
    const townOf = ({ city }: Spot) =>
      towns.find(({ place }) => place.type === 'city' && place.city === city);
    const [spot, another] = spots.get(name)!.filter((one) => !towns.length || townOf(one));
    if (spot && !another)
      return { ...spot, called: [called, townOf(spot)?.called].filter(Boolean).join(', ') };
  }
  return null;
}
