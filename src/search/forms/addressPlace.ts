import { CURRENT_LOCATION, isCurrentLocation } from '@/maps/places/currentLocation';
import type { FieldPlace } from '@/maps/places/place.types';
import { placeTexts } from '@/maps/places/placeTexts';
import { positionOf } from '@/trips/facts/position';

type Address = Partial<
  Record<'destination' | 'latitude' | 'longitude' | 'useCurrentLocation', string>
>;

/** The place that a form is opened with. Somewhere without a name is where the traveller is. */
export function placeInAddress(address: Address): FieldPlace {
  const { destination: text = '', useCurrentLocation } = address;
  const at = positionOf(address);
  if (!at || (text && useCurrentLocation !== 'true')) return { text, ...at };
  const here = placeTexts.t('place_search.current_location');
  return { text: text || here, placeId: CURRENT_LOCATION, ...at };
}

/** The place as a search takes it. "Current location" is no name of a place. */
export const searchedPlace = (place: FieldPlace) => ({
  location: isCurrentLocation(place) ? '' : place.text.trim(),
  ...positionOf(place),
});
