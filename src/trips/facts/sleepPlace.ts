import type { Place } from '@/records/trip';

import { isCityType, isLodgingType, placeTypesOf } from './placeTypes';
import { positionOf } from './position';
import { isOwnPlace } from './stopKey';

const LODGING_ICONS = ['camping', 'campsite', 'hut', 'house', 'cabin', 'campervan', 'hotel'];

/** Older records hold the bare name of the place. */
type SleepPlace = Place | string | null | undefined;

const isOwnSleepPlace = (place: Place): boolean =>
  positionOf(place) !== null &&
  (place.sleep_marked === true || LODGING_ICONS.includes(place.icon_key ?? ''));

/** Whether the day can show the place as its night's stay: a lodging, or the town to find one in. */
export function isValidSleepPlace(place: SleepPlace): place is Place {
  if (!place || typeof place === 'string') return false;
  if (isOwnPlace(place)) return isOwnSleepPlace(place);
  const types = placeTypesOf(place);
  return !!place.place_id && (isLodgingType(types) || isCityType(types));
}

/** A place with beds, as opposed to a town: "sleep at" and not "stop at". */
export function isLodging(place: SleepPlace): boolean {
  if (!place || typeof place === 'string') return false;
  return isOwnPlace(place) ? isOwnSleepPlace(place) : isLodgingType(placeTypesOf(place));
}

export const sleepPlaceNameOf = (place: SleepPlace): string | null =>
  (typeof place === 'string' ? place : place?.name) || null;
