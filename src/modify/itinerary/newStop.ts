import type { PickedPlace } from '@/maps/places/place.types';
import type { NewDraftStop } from '@/records/draft';

/** A chosen place as a draft takes it. One that says no region lies in that of the trip. */
export function newStopOf(place: PickedPlace, tripRegion?: string | null): NewDraftStop {
  const { text, placeId, latitude, longitude, secondaryText } = place;
  const region = secondaryText || tripRegion;
  return {
    name: text,
    place_id: placeId,
    place_name: text,
    ...(latitude !== undefined && { latitude }),
    ...(longitude !== undefined && { longitude }),
    ...(region && { region }),
  };
}
