import { lately } from '../../../src/sentences/lately';
import { allCities } from '../guide/places';
import type { CityRecord } from '../guide/places.types';
import { otherNamesOf } from '../words/sightNames';
import { anyOf, plainText } from '../words/plainText';
import { knownNames } from './gazetteer';
import { isLeftOut, stillWithout } from './leftOut';
import type { FoundPlace } from './ownPlan/ownPlan.types';

interface Named {
  pattern: RegExp;
  places: Map<string, FoundPlace>;
}

/** "Uffizi" is enough for the Uffizi Gallery, and "Jerónimos" for the monastery. */
const kinds =
  /^(?:the )?(\S{5,}) (?:abbey|airport|basilica|castle|cathedral|convent|fountain|gallery|monastery|museum|palace)$/;

/** "伏見稲荷" for the shrine, "북촌" for the village. */
const easternKinds = /^(.{2,})(?:大社|神社|한옥마을)$/;

/** "Victoria" is not the Victoria and Albert Museum. */
const isVague = /^(?:museum|museo|musée|ferry|victoria|walls)$/i;

interface Called {
  name: string;
  local_name?: string;
}

/** Names that people write for a place: its own, the local one, and the parts of a double one. */
export function namesOf({ type, place }: Pick<FoundPlace, 'type'> & { place: Called }): string[] {
  const local = place.local_name ? [place.local_name] : [];
  const isWide = type === 'area' || type === 'day_trip';
  const parts = [place.name, ...local].flatMap((name) =>
    name
      .split(/: |, | and (?:the )?| e /)
      .filter((part) => isWide || part === name || (part.length > 4 && !isVague.test(part))),
  );
  const short = parts.flatMap(
    (name) => (kinds.exec(plainText(name)) ?? easternKinds.exec(name))?.[1] ?? [],
  );
  return [place.name, ...local, ...parts, ...short, ...otherNamesOf(place.name)].map((name) =>
    loose(name).replace(/^the /, ''),
  );
}

/** "St. Peters Basilica" is St Peter's. */
export const loose = (text: string) => plainText(text).replace(/['.]/g, '');
/** A long text is asked for the places of every city. */
const looseRequest = lately(loose);

const placesIn = ({
  sights,
  restaurants,
  stays = [],
  day_trips: trips = [],
  areas = [],
}: CityRecord['asked'] & Partial<CityRecord>): FoundPlace[] => [
  ...sights.map((place) => ({ type: 'sight' as const, place })),
  ...stays.map((place) => ({ type: 'hotel' as const, place })),
  ...restaurants.map((place) => ({ type: 'restaurant' as const, place })),
  ...trips.map((place) => ({ type: 'day_trip' as const, place })),
  ...areas.map((place) => ({ type: 'area' as const, place })),
];

/** What plans are made of, and behind it what is only there to be asked for: a name that both have means the first. */
export const guidesOf = (city: CityRecord): [FoundPlace[], FoundPlace[]] => [
  placesIn(city),
  placesIn(city.asked),
];

export const guidePlaces = (city: CityRecord): FoundPlace[] => guidesOf(city).flat();

const isTownName = (name: string): boolean =>
  ['town', 'city'].includes(knownNames().places.get(name)?.type ?? '');

const kept = new Map<CityRecord, Named>();

function load(city: CityRecord): Named {
  const known = kept.get(city);
  if (known) return known;
  const places = new Map<string, FoundPlace>();
  const [own, asked] = guidesOf(city);
  // Who names Naples beside Rome stays there.
  const isStay = (found: FoundPlace, name: string) =>
    found.type === 'day_trip' && asked.includes(found) && isTownName(name);
  // Who names a part of the town may only sleep there, or arrive.
  const isQuarter = ({ type, place }: FoundPlace) =>
    type === 'sight' && place.kind === 'neighborhood';
  for (const found of [...own, ...asked.filter((one) => !isQuarter(one))]) {
    for (const name of namesOf(found)) {
      const isName = name !== loose(city.city) && !isStay(found, name);
      if (isName && !places.has(name)) places.set(name, found);
    }
  }
  const named = { places, pattern: new RegExp(anyOf([...places.keys()]), 'gu') };
  kept.set(city, named);
  return named;
}

interface PlacesFound {
  found: FoundPlace[];
  /** The words around them. */
  rest: string;
}

/** Several rules ask the same of one request, and a long one takes a while. */
const lastFound = new Map<CityRecord, PlacesFound & { text: string }>();

/** The places of the city's guide that a text names, in its order. */
export function findPlaces(text: string, city: CityRecord): PlacesFound {
  const last = lastFound.get(city);
  if (last?.text === text) return last;
  const { pattern, places } = load(city);
  const plain = looseRequest(text);
  const found = [...plain.matchAll(pattern)].map(([name]) => places.get(name)!);
  const read = { text, found: [...new Set(found)], rest: plain.replace(pattern, ' ').trim() };
  lastFound.set(city, read);
  return read;
}

/** Whether a name stands in a text only as a part of places of the city's guide, as Santiago in "Café Santiago". */
export function isOnlyPart(text: string, name: string, city: CityRecord): boolean {
  const plain = looseRequest(text);
  const part = new RegExp(anyOf([loose(name)]), 'u');
  const isLonger = (place: string) => place !== loose(name) && place.includes(loose(name));
  const rest = plain.replace(load(city).pattern, (place) => (isLonger(place) ? ' ' : place));
  return part.test(plain) && !part.test(rest);
}

/** Whether a name stands in a text only in places of the city's guide, or is one of them. */
export const isInGuide = (text: string, name: string, city: CityRecord): boolean =>
  !new RegExp(anyOf([loose(name)]), 'u').test(findPlaces(text, city).rest);

/** The city from which one goes to a place for a day: "Delphi" is seen from Athens. */
export const cityOfDayTrip = (text: string): CityRecord | null =>
  allCities().find((city) =>
    findPlaces(text, city).found.some(({ place }) =>
      city.day_trips.some(({ id }) => id === place.id),
    ),
  ) ?? null;

/** Those that somebody doesn't want to see: "without the Eiffel Tower", "エッフェル塔以外". */
export function findUnwanted(text: string, city: CityRecord): FoundPlace[] {
  const { pattern, places } = load(city);
  const plain = loose(text);
  const unwanted: FoundPlace[] = [];
  let last = -1;
  for (const { 0: name, index } of plain.matchAll(pattern)) {
    const end = index + name.length;
    const isNext = last >= 0 && stillWithout.test(plain.slice(last, index));
    if (!isNext && !isLeftOut(plain.slice(0, index), plain.slice(end))) continue;
    unwanted.push(places.get(name)!);
    last = end;
  }
  return unwanted;
}

/** The city of which a text names the most places, and at least so many. */
export function cityOfPlaces(text: string, among = allCities(), least = 1): CityRecord | null {
  // Who names Hallstatt needn't want to go to Vienna.
  const isThere = (city: CityRecord, { place }: FoundPlace) =>
    !city.asked.day_trips?.some(({ id }) => id === place.id);
  const counts = among.map(
    (city) => findPlaces(text, city).found.filter((one) => isThere(city, one)).length,
  );
  const most = Math.max(0, ...counts);
  return most >= least ? among[counts.indexOf(most)] : null;
}
