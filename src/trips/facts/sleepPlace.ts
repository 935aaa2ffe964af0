import type { Place } from '@/records/trip';

import { positionOf } from './position';
import { isOwnPlace } from './stopKey';

const LODGING_ICONS = ['camping', 'campsite', 'hut', 'house', 'cabin', 'campervan', 'hotel'];
const LODGING_TYPES = [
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
const TOWN_TYPES = [
  'locality',
  'sublocality',
  'postal_town',
  'administrative_area_level_1',
  'administrative_area_level_2',
  'administrative_area_level_3',
];

/** Older records hold the bare name of the place. */
type SleepPlace = Place | string | null | undefined;

/** English types where the record has them, since rules compare with English words. */
export function placeTypesOf(place: Pick<Place, 'types' | 'en_types'>): string[] {
  const types = place.en_types?.length ? place.en_types : (place.types ?? []);
  return typeof types === 'string' ? types.split(',').map((type) => type.trim()) : types;
}

const hasType = (place: Place, types: string[]) =>
  placeTypesOf(place).some((type) => types.includes(type));

const isOwnSleepPlace = (place: Place): boolean =>
  positionOf(place) !== null &&
  (place.sleep_marked === true || LODGING_ICONS.includes(place.icon_key ?? ''));

/** Whether the day can show the place as its night's stay: a lodging, or the town to find one in. */
export function isValidSleepPlace(place: SleepPlace): place is Place {
  if (!place || typeof place === 'string') return false;
  if (isOwnPlace(place)) return isOwnSleepPlace(place);
  return !!place.place_id && hasType(place, [...LODGING_TYPES, ...TOWN_TYPES]);
}

/** A place with beds, as opposed to a town: "sleep at" and not "stop at". */
export function isLodging(place: SleepPlace): boolean {
  if (!place || typeof place === 'string') return false;
  return isOwnPlace(place) ? isOwnSleepPlace(place) : hasType(place, LODGING_TYPES);
}

export const sleepPlaceNameOf = (place: SleepPlace): string | null =>
  (typeof place === 'string' ? place : place?.name) || null;
