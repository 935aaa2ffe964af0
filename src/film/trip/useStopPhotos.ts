import { useLoaded } from '@/core/client/useLoaded';
import type { Photo, RoutePoint } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { destinationIdOf } from '@/trips/facts/stopKey';
import { fetchStopPhotos } from '@/trips/open/fetchStopPhotos';

const MOST = 5;

/**
 * The pictures of the stops of a film, with those that the trip itself doesn't carry. In the film of
 * a day, a stop without any shows those of the day.
 */
export function useStopPhotos(
  route: RoutePoint[],
  { id, type, userId, shareToken }: TripAddress,
  { isOffline = false, isOfDay = false },
): (stop: RoutePoint) => Photo[] {
  const address = { id, type, userId, shareToken };
  const ids = route.flatMap((stop) => destinationIdOf(stop) ?? []);
  const find = () => fetchStopPhotos(address, ids);
  const { data: found } = useLoaded(isOffline || !ids.length ? null : find, [ids, address]);

  const ownOf = (stop: RoutePoint) =>
    found?.get(destinationIdOf(stop) ?? NaN) ?? stop.photos_with_attribution ?? [];
  return (stop) => {
    const own = ownOf(stop);
    if (own.length || !isOfDay) return own.slice(0, MOST);
    const firsts = route.flatMap((other) => ownOf(other).slice(0, 1));
    return [...new Map(firsts.map((photo) => [photo.url, photo])).values()].slice(0, MOST);
  };
}
