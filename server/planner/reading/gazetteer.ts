import cityNames from '../../../src/sentences/cityNames.json';
import { allCities } from '../guide/places';
import type { PlainTown } from '../guide/places.types';
import { listedTowns } from '../guide/towns';
import towns from '../guide/towns.json';
import { countryNames } from '../words/countryNames';
import { anyOf, plainText } from '../words/plainText';
import regions from '../words/regions.json';
import type { WishedPlace } from './wish.types';

interface ListedTown extends PlainTown {
  names: string[];
  /** Too much like ordinary words to be read from a misspelling: an "Antwort" is no Antwerp. */
  exact?: boolean;
  /** Its own name belongs to towns elsewhere as well, and `townNamed` chooses among them. */
  namesakes?: boolean;
}

interface Gazetteer {
  pattern: RegExp;
  /** Those that one may misspell. */
  latin: string[];
  places: Map<string, WishedPlace>;
  /** How the plain names are written. */
  spellings: Map<string, string[]>;
}

let gazetteer: Gazetteer | null = null;

/** Vienna, and "empty" in most Korean sentences: `ordinaryNames` tells them apart. */
const oneSyllable = '빈';

/** Every name that we know in any language. A city's name wins over a country's (Monaco, Singapore). */
export function knownNames(): Gazetteer {
  if (gazetteer) return gazetteer;
  const places = new Map<string, WishedPlace>();
  const spellings = new Map<string, string[]>();
  const add = (names: string[], place: WishedPlace) => {
    for (const spelling of names) {
      const plain = plainText(spelling);
      if (!places.has(plain)) places.set(plain, place);
      spellings.set(plain, [...(spellings.get(plain) ?? []), spelling]);
    }
  };
  const cities = allCities();
  for (const city of cities) {
    const more = Object.values(cityNames[city.city as keyof typeof cityNames] ?? {});
    const also = city.city === 'Vienna' ? [oneSyllable] : [];
    const names = [city.city, city.local_name ?? city.city, ...also, ...more.flat()];
    add(names, { type: 'city', city });
  }
  // "Sicily" is more than Palermo, by which a search for places knows it.
  for (const { name, names, cities: members, towns: others = [] } of regions) {
    const inside = members.map((member) => cities.find((city) => city.city === member)!);
    const own = [name, ...Object.values(names).flat()];
    const around = others.map((other) => listedTowns().find((town) => town.name === other)!);
    add(own, { type: 'region', name, cities: inside, towns: around });
  }
  const exact = new Set<string>();
  for (const { names, exact: isExact, namesakes, ...town } of towns as ListedTown[]) {
    if (isExact) for (const name of [town.name, ...names]) exact.add(plainText(name));
    add(namesakes ? names : [town.name, ...names], { type: 'town', town });
  }
  for (const [code, names] of countryNames()) add(names, { type: 'country', code });
  const names = [...places.keys()];
  const latin = names.filter((name) => /^\p{Script=Latin}/u.test(name) && !exact.has(name));
  gazetteer = { places, spellings, latin, pattern: new RegExp(anyOf(names), 'gu') };
  return gazetteer;
}

/** A place by its name. Where the guide has no city of a region, its main town stands for it. */
export function findNamed(name: string): WishedPlace | null {
  const place = knownNames().places.get(plainText(name)) ?? null;
  const [town] = place?.type === 'region' && !place.cities.length ? place.towns : [];
  return town ? { type: 'town', town } : place;
}
