import type { LatLng } from '../invented/land/geometry';
import { allSettlements } from '../invented/land/settlements';
import { dayTripsOf, restaurantsOf, sightsOf, stationsOf } from '../planner/guide/places';
import type { CityRecord } from '../planner/guide/places.types';
import { findNamed } from '../planner/reading/gazetteer';

interface Named extends LatLng {
  /** What people may write behind the name: quarter, city, country. */
  context: string[];
}

const known = new WeakMap<CityRecord[], Map<string, Named[]>>();

/** Letter case and accents don't matter: "são jorge" finds "Sao Jorge". */
const plain = (text: string): string =>
  text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase().trim();

function namesOf(cities: CityRecord[]): Map<string, Named[]> {
  const table = known.get(cities) ?? new Map<string, Named[]>();
  if (known.has(cities)) return table;
  known.set(cities, table);
  const add = (name: string | undefined, at: LatLng, context: (string | undefined)[]) => {
    if (!name) return;
    const entry = { lat: at.lat, lng: at.lng, context: context.map((text) => plain(text ?? '')) };
    const others = table.get(plain(name));
    if (others) others.push(entry);
    else table.set(plain(name), [entry]);
  };
  for (const city of cities) {
    const context = [city.city, city.local_name, city.country, city.country_code];
    for (const name of new Set([city.city, city.local_name])) add(name, city, context);
  }
  for (const city of cities) {
    const around = [city.city, city.local_name, city.country, city.country_code];
    for (const place of [...sightsOf(city), ...dayTripsOf(city)]) {
      const names = new Set([place.name, place.local_name]);
      for (const name of names) add(name, place, [...around, ...place.address.split(', ')]);
    }
    for (const place of [...restaurantsOf(city), ...city.stays])
      add(place.name, place, [...around, place.area]);
    for (const place of [...city.areas, ...city.airports, ...stationsOf(city)])
      add(place.name, place, around);
  }
  return table;
}

/** A region as it is written, and as the guide has it: phones say "里斯本，葡萄牙" as well. */
function spellingsOf(region: string): string[] {
  const known = findNamed(region);
  const name = known?.type === 'city' ? known.city.city : known?.type === 'country' && known.code;
  return [region, ...(name ? [name] : [])].map(plain);
}

/**
 * Finds "Name", "Name, Region" or "Name, Region, Country". A region that we know the place not to be
 * in means another place of that name, so it is not found.
 */
export function findPlace(query: string, cities: CityRecord[]): LatLng | null {
  const names = namesOf(cities);
  const written = query.split(/[,،、，]/).filter((part) => part.trim());
  const parts = written.map(plain);
  // A name may itself hold commas, so the longest reading comes first.
  for (let length = parts.length; length > 0; length--) {
    const name = parts.slice(0, length).join(', ');
    const regions = written
      .slice(length)
      .filter((region) => plain(region) !== name)
      .map(spellingsOf);
    const fitting = names
      .get(name)
      ?.find(({ context }) =>
        regions.every((spellings) => spellings.some((region) => context.includes(region))),
      );
    if (fitting) return fitting;
  }
  if (parts.length !== 1 && parts[0] !== parts[1]) return findTown(parts);
  return allSettlements().find((town) => plain(town.name) === parts[0]) ?? null;
}

function findTown([name, ...regions]: string[]): LatLng | null {
  const country = new Intl.DisplayNames(['en'], { type: 'region' });
  const fitting = allSettlements().find((town) => {
    if (plain(town.name) !== name) return false;
    const names = [town.countryCode.toLowerCase(), plain(country.of(town.countryCode) ?? '')];
    return regions.some((region) => names.includes(region));
  });
  return fitting ?? null;
}
