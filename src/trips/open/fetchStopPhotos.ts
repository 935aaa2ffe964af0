import { tripApi } from '@/core/client/tripApi';
import type { Photo } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';

/** The pictures of a trip's sights, by the ids of these: its route comes without them. */
export async function fetchStopPhotos(
  address: TripAddress,
  ids: number[],
): Promise<Map<number, Photo[] | null | undefined>> {
  const places = await tripApi.getDestinationDetails(address, ids);
  return new Map(places.map((place) => [Number(place.id), place.photos_with_attribution]));
}
