import { airportNamed } from '../../guide/airports';
import { kilometres, type Position } from '../../guide/distance';
import { allCities } from '../../guide/places';
import { townNamed } from '../../guide/towns';
import { anyOf, plainText } from '../../words/plainText';
import { knownNames } from '../gazetteer';
import { isSmallWord } from '../ordinaryNames';
import airportNames from './airportNames.json';
import airportTowns from './airportTowns.json';
import { townsOfWays } from './namedWays';
import { isSameTown, type Town } from './townsOfDays';

/** Where a flight leaves or lands, with the airport's code where that is told. */
export type Port = Town & { iata?: string };

const anywhere = { countries: [] };

const codes = new Map<string, string>(
  Object.entries(airportTowns).flatMap(([town, some]) =>
    some.split(' ').map((code) => [code, town] as const),
  ),
);

export const townOfCode = (code: string): string | undefined =>
  codes.get(code) ??
  allCities().find((city) => city.airports.some(({ iata }) => iata === code))?.city;

/** The code of a town's only airport; of any other town its name. */
export function soleAirport(port: Port): string {
  const [name, guided] =
    port.type === 'city'
      ? [port.city.city, port.city.airports.map(({ iata }) => iata)]
      : [port.town.name, []];
  const others: Record<string, string | undefined> = airportTowns;
  const all = [...guided, ...(others[name]?.split(' ') ?? [])];
  return all.length === 1 ? all[0] : name;
}

/** A code alone, and no part of "SAN FRANCISCO". */
const airportCode = /(?<!\p{Lu}{4,} )(?<![\p{L}\d])[A-Z]{3}(?![\p{L}\d])(?! \p{Lu}{4,})/gu;
/** "Jeju Air", "上海航空" */
const airline = /^ ?(?:air(?:lines?|ways)?(?!\p{L})|항공|航空)/u;

export const spotOf = (town: Town): Position => (town.type === 'city' ? town.city : town.town);
/** Airports that bear the name of a city lie no farther from it. */
export const suburbKm = 100;
const isSuburb = (one: Town, other: Town) => kilometres(spotOf(one), spotOf(other)) < suburbKm;

/** The city whose airport bears the name of a town beside it, as Seoul's does that of Incheon. */
function portOf(name: string): Port | null {
  const place = knownNames().places.get(name);
  if (place?.type === 'city') return place;
  const town = place?.type === 'town' ? place.town : place ? null : townNamed(name, anywhere);
  if (!town) return null;
  const named = town.name in airportTowns ? null : airportNamed(town.name);
  return named
    ? { type: 'city', city: named.city, iata: named.place.iata }
    : { type: 'town', town };
}

/** "Haneda", also where nobody says that it is in Tokyo. */
const airportsByName = new Map(
  Object.entries(airportNames).flatMap(([town, airports]) =>
    Object.entries(airports).flatMap(([iata, names]) =>
      names.split('|').map((name) => [plainText(name), { iata, town }] as const),
    ),
  ),
);

let anyPort: RegExp | undefined;

/** The towns and airports of a line, in their order. */
export function portsIn(line: string): Port[] {
  const marked = townsOfWays(line).reduce(
    (text, town) => text.replaceAll(town, `§:${town}§`),
    line,
  );
  const named = plainText(
    marked.replace(airportCode, (code) =>
      townOfCode(code) ? `§${code}:${townOfCode(code)}§` : code,
    ),
  );
  anyPort ??= new RegExp(
    `§(\\w{3})?:([^§]+)§|${anyOf([...airportsByName.keys()])}|${knownNames().pattern.source}`,
    'gu',
  );
  const ports: Port[] = [];
  let end = 0;
  for (const { 0: name, 1: code, 2: town, index } of named.matchAll(anyPort)) {
    const between = named.slice(end, index);
    end = index + name.length;
    if (airline.test(named.slice(end))) continue;
    if (!town && isSmallWord(name, line)) continue;
    const airport = airportsByName.get(name);
    const port = portOf(town ?? plainText(airport?.town ?? name));
    const iata = code?.toUpperCase() ?? airport?.iata ?? port?.iata;
    const last = ports.at(-1);
    if (!port) continue;
    // "Lisbon (LIS)", "Venice Treviso (TSF)"
    const isNext = /^[ (]*$/.test(between.replace(town ?? name, ''));
    const isSame = !!last && (isSameTown(port, last) || (isNext && isSuburb(port, last)));
    if (isSame) last.iata ??= iata;
    else ports.push({ ...port, iata });
  }
  return ports;
}
