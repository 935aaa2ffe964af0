import { kilometres, type Position } from '../../planner/guide/distance';
import { allCities } from '../../planner/guide/places';
import type { CityRecord } from '../../planner/guide/places.types';
import { findNamed } from '../../planner/reading/gazetteer';

const NEAR_KM = 4;

const spotsIn = (city: CityRecord): Position[] => [city, ...city.areas, ...city.sights];

/** The city that has something to see near a place. The guide knows too few hotels to go by them. */
function cityAround(place: Position): CityRecord[] {
  const [nearest] = allCities()
    .flatMap((city) => spotsIn(city).map((spot) => ({ city, km: kilometres(place, spot) })))
    .sort((a, b) => a.km - b.km);
  return nearest.km <= NEAR_KM ? [nearest.city] : [];
}

function named(name: string): CityRecord[] {
  const found = findNamed(name);
  if (found?.type === 'city') return [found.city];
  if (found?.type === 'town') return cityAround(found.town);
  if (found?.type === 'region') return found.cities;
  if (found?.type === 'country') return allCities().filter((c) => c.country_code === found.code);
  return [];
}

/** The cities of a place as travellers say or pick it. */
export function citiesOf(text: string, picked: Position | null): CityRecord[] {
  if (picked) return cityAround(picked);
  const whole = named(text);
  // "Lisbon, Portugal", "Trastevere, Rome"
  const parts = text.split(/[,，、،]/).map(named);
  return whole.length ? whole : (parts.find((cities) => cities.length) ?? []);
}
