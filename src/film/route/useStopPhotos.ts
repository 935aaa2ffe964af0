import { useEffect, useState } from 'react';

import { tripApi } from '@/core/client/tripApi';
import { whileCurrent } from '@/core/tools/latest';
import type { Photo, RoutePoint } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { destinationIdOf } from '@/trips/facts/stopKey';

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
  const [found, setFound] = useState<ReadonlyMap<number, Photo[]>>(new Map());
  const ids = [...new Set(route.flatMap((stop) => destinationIdOf(stop) ?? []))].join();

  useEffect(() => {
    if (isOffline || !ids) return;
    return whileCurrent((isCurrent) => {
      tripApi
        .getDestinationDetails({ id, type, userId, shareToken }, ids.split(','))
        .then((places) => {
          if (!isCurrent()) return;
          const entries = places.flatMap(({ id: place, photos_with_attribution: photos }) =>
            photos ? [[Number(place), photos] as const] : [],
          );
          setFound((known) => new Map([...known, ...entries]));
        })
        // The stops keep the pictures that they have.
        .catch(() => undefined);
    });
  }, [ids, id, type, userId, shareToken, isOffline]);

  const ownOf = (stop: RoutePoint) =>
    found.get(destinationIdOf(stop) ?? NaN) ?? stop.photos_with_attribution ?? [];
  return (stop) => {
    const own = ownOf(stop);
    if (own.length || !isOfDay) return own.slice(0, MOST);
    const firsts = route.flatMap((other) => ownOf(other).slice(0, 1));
    return [...new Map(firsts.map((photo) => [photo.url, photo])).values()].slice(0, MOST);
  };
}
