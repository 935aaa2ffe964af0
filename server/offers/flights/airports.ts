import { zoneAt } from '../../planner/guide/clocks';
import { kilometres, type Position } from '../../planner/guide/distance';
import { allCities } from '../../planner/guide/places';
import { findNamed } from '../../planner/reading/gazetteer';
import { portsIn } from '../../planner/reading/ownPlan/ports';
import { citiesIn } from '../../planner/reading/spots';
import { plainText } from '../../planner/words/plainText';
import facts from './airports.json';

export type Reach = 'near' | 'region' | 'far' | 'world';

export interface Airport extends Position {
  code: string;
  name: string;
  /** As the guide calls it. */
  city: string;
  timeZone: string;
  /** How far one flies from there. Whoever reaches the whole world also changes planes for it. */
  reach: Reach;
  /** At home there, the largest first. */
  airlines: string[];
}

const REACHES: Reach[] = ['near', 'region', 'far', 'world'];
/** People don't travel farther to their flight. */
export const FAR_KM = 200;
/** Of airports that lie like this around a place, the largest is meant. */
const SAME_TOWN_KM = 50;

interface Listed {
  reach: Reach;
  airlines: string[];
  /** Where it isn't the city of the guide. */
  town?: string;
  /** Of those that the guide doesn't know. */
  at?: Position & { name: string; country_code: string };
}

const listed = facts as Record<string, Listed>;

let all: Airport[] | null = null;

/** Some serve two cities of the guide, as Kansai does Osaka and Kyoto. */
const isFirst = ({ code }: Airport, at: number, airports: Airport[]) =>
  airports.findIndex((one) => one.code === code) === at;

function guideAirports(): Airport[] {
  return allCities()
    .flatMap(({ city, timezone: timeZone, airports }) =>
      airports.map(({ iata: code, name, lat, lng }) => {
        const { reach, airlines, town = city } = listed[code];
        return { code, name, city: town, timeZone, reach, airlines, lat, lng };
      }),
    )
    .filter(isFirst);
}

/** Those from which travellers come to the cities of the guide. */
const otherAirports = (): Airport[] =>
  Object.entries(listed).flatMap(([code, { reach, airlines, town, at }]) => {
    if (!at || !town) return [];
    const { name, lat, lng } = at;
    return { code, name, city: town, timeZone: zoneAt(at) ?? 'UTC', reach, airlines, lat, lng };
  });

export const allAirports = (): Airport[] => (all ??= [...guideAirports(), ...otherAirports()]);

export const airportWith = (code: string): Airport | undefined =>
  allAirports().find((airport) => airport.code === code);

const bySize = (a: Airport, b: Airport) => REACHES.indexOf(b.reach) - REACHES.indexOf(a.reach);

function around(place: Position): Airport[] {
  const away = allAirports()
    .map((airport) => ({ airport, km: kilometres(place, airport) }))
    .filter(({ km }) => km < FAR_KM)
    .sort((a, b) => a.km - b.km);
  return away.filter(({ km }) => km < away[0].km + SAME_TOWN_KM).map(({ airport }) => airport);
}

/** Those that serve any of these places, the largest first. */
export const airportsNear = (...places: Position[]): Airport[] =>
  [...new Set(places.flatMap(around))].sort(bySize);

/** "LHR", and "London Heathrow Airport (LHR)" as places are suggested. */
function withCode(text: string): Airport | undefined {
  const code = /\(([a-z]{3})\)/i.exec(text)?.[1] ?? text.trim();
  return airportWith(code.toUpperCase());
}

function named(name: string): Airport[] {
  // "Heathrow", "関空"
  const airport = airportWith(portsIn(name)[0]?.iata ?? '');
  if (airport) return [airport];
  const found = findNamed(name);
  if (found) return airportsNear(...(found.type === 'town' ? [found.town] : citiesIn(found)));
  const plain = plainText(name);
  return allAirports().filter((airport) =>
    [airport.name, airport.city].some((each) => plainText(each) === plain),
  );
}

/** The airports of a place as travellers say or pick it. A code wins: there may be several Parises. */
export function airportsOf(text: string, picked: Position | null): Airport[] {
  const airport = withCode(text);
  if (airport) return [airport];
  if (picked) return airportsNear(picked);
  const whole = named(text);
  // "Lisbon, Portugal"
  return whole.length ? whole : named(text.split(/[,，、،]/)[0]);
}
