import { lateView } from '@/core/ui/lateView';
import type { Trip, TripKind } from '@/records/trip';
import { getMapRouteForTrip } from '@/trips/facts/tripRoute';

import type { MapCardProps } from './mapCard.types';
import { MapSkeleton } from './MapSkeleton';

const DestinationMap = lateView(
  () => import('./DestinationMap').then((file) => file.DestinationMap),
  MapSkeleton,
);

interface Props extends MapCardProps {
  trip: Trip;
  tripType: TripKind;
}

/** The route of a whole trip. Draws nothing when no point of it has a position. */
export function TripMap({ trip, tripType, ...card }: Props) {
  return (
    <DestinationMap
      route={getMapRouteForTrip(trip)}
      days={trip.day_itineraries ?? []}
      tripId={trip.id}
      tripType={tripType}
      shareToken={trip.share_token}
      updatedAt={trip.updated_at}
      isWatchOverMe={trip.is_watch_over_me}
      {...card}
    />
  );
}
