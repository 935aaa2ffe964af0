import { allSettlements } from '../invented/land/settlements';
import { kilometres, type Position } from '../planner/guide/distance';
import { allCities } from '../planner/guide/places';
import type { TripWords } from '../planner/words/tripWords';

/** Quarters have names of their own, but belong to their city. */
const CITY_KM = 15;
/** Further out there is the sea, or a desert. */
const FAR_KM = 100;

function nearest<Place extends Position>(places: Place[], at: Position, km: number): Place | null {
  let best: Place | null = null;
  for (const place of places) {
    const away = kilometres(place, at);
    if (away < km) [best, km] = [place, away];
  }
  return best;
}

/** The town that a position belongs to. */
export function reverseGeocode(at: Position, words: TripWords) {
  const city = nearest(allCities(), at, CITY_KM);
  const town = city ? null : nearest(allSettlements(), at, FAR_KM);
  const code = city?.country_code ?? town?.countryCode ?? null;
  return {
    city: city ? words.place(city.city) : (town?.name ?? null),
    region: null,
    country: code && (words.country(code) ?? null),
    iso_country_code: code,
  };
}
