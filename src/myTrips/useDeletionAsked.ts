import { useEffect, useEffectEvent } from 'react';

import { useRouteParams } from '@/core/ui/routeParams';
import { router } from '@/core/ui/router';
import type { TripListItem } from '@/records/trip';

/** Who asked in words for a trip to go comes here with it, and is asked once whether it shall. */
export function useDeletionAsked(
  trips: readonly TripListItem[],
  remove: (trip: TripListItem) => void,
): void {
  const { delete: id } = useRouteParams<'delete'>();
  const isListed = !!id && trips.some((trip) => String(trip.id) === id);
  const ask = useEffectEvent(() => {
    const trip = trips.find((one) => String(one.id) === id);
    router.setParams({ delete: undefined });
    if (trip) remove(trip);
  });
  useEffect(() => {
    if (isListed) ask();
  }, [isListed]);
}
