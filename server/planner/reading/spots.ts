import { kilometres } from '../guide/distance';
import { allCities } from '../guide/places';
import type { CityRecord } from '../guide/places.types';
import type { WishedPlace } from './wish.types';

export const codeOf = (place: WishedPlace) =>
  place.type === 'city'
    ? place.city.country_code
    : place.type === 'town'
      ? place.town.country_code
      : null;

export const spotOf = (place: WishedPlace) =>
  place.type === 'city' ? place.city : place.type === 'town' ? place.town : null;

/** The cities of the guide in a place. */
export function citiesIn(place: WishedPlace): CityRecord[] {
  if (place.type === 'city') return [place.city];
  if (place.type === 'region') return place.cities;
  return place.type === 'country'
    ? allCities().filter(({ country_code }) => country_code === place.code)
    : [];
}

/** One rarely goes farther between two places of a trip. */
const farKm = 2500;

/** Whether a place lies in the same part of the world as some of the others, as far as one can tell. */
export function isAround(place: WishedPlace, others: WishedPlace[]): boolean {
  const spot = spotOf(place);
  const spots = others.flatMap((other) => spotOf(other) ?? []);
  return !spot || spots.length === 0 || spots.some((other) => kilometres(spot, other) < farKm);
}
