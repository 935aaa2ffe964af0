/*
 * Reads the types of a place as one list and tells whether any of them is a lodging, a restaurant
 * or a city. The tests expect a list, so the types of a record go through `placeTypesOf` first.
 */
import type { Place } from '@/records/trip';

const LODGING = [
  'lodging',
  'hotel',
  'motel',
  'resort_hotel',
  'extended_stay_hotel',
  'bed_and_breakfast',
  'guest_house',
  'hostel',
  'inn',
  'rv_park',
  'campground',
];
const RESTAURANT = [
  'restaurant',
  'food',
  'cafe',
  'bakery',
  'bar',
  'meal_takeaway',
  'meal_delivery',
];
const CITY = [
  'locality',
  'sublocality',
  'postal_town',
  'administrative_area_level_1',
  'administrative_area_level_2',
  'administrative_area_level_3',
];

/** English types where the record has them, since rules compare with English words. */
export function placeTypesOf(place: Pick<Place, 'types' | 'en_types'>): string[] {
  // An empty English list falls back to `types`; the two are not merged.
  const types = place.en_types?.length ? place.en_types : (place.types ?? []);
  return typeof types === 'string' ? types.split(',').map((type) => type.trim()) : types;
}

/**
 * Whole words are compared, case included.
 */
const isAmong = (known: string[]) => (types: readonly string[]) =>
  types.some((type) => known.includes(type));

export const isLodgingType = isAmong(LODGING);
export const isRestaurantType = isAmong(RESTAURANT);
export const isCityType = isAmong(CITY);
