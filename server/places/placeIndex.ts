import cityNames from '../../src/sentences/cityNames.json';
import { allSettlements } from '../invented/land/settlements';
import { kilometres, type Position } from '../planner/guide/distance';
import { allCities, placesOf } from '../planner/guide/places';
import { placeRecord } from '../planner/guide/placeRecord';
import listedTowns from '../planner/guide/towns.json';
import airportNames from '../planner/reading/ownPlan/airportNames.json';
import { plainText } from '../planner/words/plainText';

export type PlaceKind =
  | 'locality'
  | 'neighborhood'
  | 'airport'
  | 'station'
  | 'restaurant'
  | 'lodging'
  | 'tourist_attraction';

interface KnownPlace extends Position {
  id: string;
  kind: PlaceKind;
  name: string;
  /** Where it is, in words. */
  line: string;
  /** All words under which it is found. */
  plain: string;
}

const KINDS = {
  city: 'locality',
  area: 'neighborhood',
  airport: 'airport',
  station: 'station',
  restaurant: 'restaurant',
  hotel: 'lodging',
  sight: 'tourist_attraction',
  day_trip: 'tourist_attraction',
} as const;
/** As ids of the guide's towns begin. */
const FIRST_TOWN_ID = 10_000_000;
const MOST = 5;

const namesOfCity = (name: string): string[] =>
  Object.values<string | string[]>(cityNames[name as keyof typeof cityNames] ?? {}).flat();

/** "LHR": "heathrow|希思罗" */
const namesOfAirports = new Map<string, string>(
  Object.values(airportNames).flatMap((airports) => Object.entries(airports)),
);

function guidePlaces(): KnownPlace[] {
  return allCities().flatMap((city) =>
    placesOf(city).flatMap((found) => {
      if (found.type === 'town') return [];
      const {
        place_id: id,
        place_name,
        latitude: lat,
        longitude: lng,
        ...record
      } = placeRecord(found, city);
      // The code in brackets is what flight searches go by.
      const name = found.type === 'airport' ? `${record.name} (${found.place.iata})` : record.name;
      const line = found.type === 'city' ? city.country : place_name;
      const isOfCity = found.type === 'city' || found.type === 'airport';
      const others = isOfCity ? namesOfCity(city.city) : (record.other_names ?? []);
      const code = found.type === 'airport' ? found.place.iata : '';
      const called = namesOfAirports.get(code)?.split('|') ?? [];
      const plain = plainText([name, code, ...called, ...others, line, city.city].join(' '));
      return [{ id, kind: KINDS[found.type], name, line, lat, lng, plain }];
    }),
  );
}

const countries = new Intl.DisplayNames(['en'], { type: 'region' });

type Town = Position & { id: number; name: string; names?: string[] };

function townPlace({ id, name, names = [], lat, lng }: Town, country: string): KnownPlace {
  const line = countries.of(country) ?? country;
  const plain = plainText([name, ...names, line].join(' '));
  return { id: `local-${id}`, kind: 'locality', name, line, lat, lng, plain };
}

/** Those whose names we know in every language. */
const listed = () => listedTowns.map((town) => townPlace(town, town.country_code));

const towns = () =>
  allSettlements().map((town) =>
    townPlace({ ...town, id: FIRST_TOWN_ID + town.id }, town.countryCode),
  );

const once = <T>(load: () => T) => {
  let value: T | undefined;
  return () => (value ??= load());
};
const guide = once(() => [...guidePlaces(), ...listed()]);
/** A hundred thousand of them: read when the guide has no answer. */
const world = once(towns);

/** Before the first search, which would wait for it. */
export function preparePlaces(): void {
  guide();
  world();
}

interface Search {
  /** None for all kinds. */
  kinds: PlaceKind[];
  near: Position | null;
}

/** Places of which every word of the query begins a word, those first whose name begins with it, or is it in any language. */
export function searchPlaces(query: string, { kinds, near }: Search): KnownPlace[] {
  // "김포공항" is called "김포".
  const wanted = plainText(query.replace(/(?<=\S) ?(国际|国際|국제)?(机场|空港|공항)$/, ''));
  const words = wanted.split(/[\s,]+/).filter(Boolean);
  if (!words.length) return [];
  const fits = ({ kind, plain }: KnownPlace) =>
    (!kinds.length || kinds.includes(kind)) &&
    words.every((word) => plain.startsWith(word) || plain.includes(` ${word}`));
  const rank = (place: KnownPlace) =>
    (plainText(place.name).startsWith(wanted) ? 0 : 1) +
    (` ${place.plain} `.includes(` ${wanted} `) ? 0 : 0.5) +
    (near && kilometres(near, place) > 50 ? 2 : 0);
  const best = (places: KnownPlace[]) =>
    places
      .filter(fits)
      .map((place) => ({ place, at: rank(place) }))
      .sort((a, b) => a.at - b.at)
      .map(({ place }) => place)
      // Of towns that read the same only the largest.
      .filter(({ name, line }, i, all) => {
        return i === all.findIndex((other) => other.name === name && other.line === line);
      })
      .slice(0, MOST);
  const found = best(guide());
  if (found.length === MOST || (kinds.length && !kinds.includes('locality'))) return found;
  const isKnown = (town: KnownPlace) =>
    found.some((place) => place.name === town.name && kilometres(place, town) < 30);
  return [...found, ...best(world()).filter((town) => !isKnown(town))].slice(0, MOST);
}

export const placeWithId = (id: string): KnownPlace | null =>
  guide().find((place) => place.id === id) ?? world().find((place) => place.id === id) ?? null;
