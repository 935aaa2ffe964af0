import { lazy, Suspense } from 'react';

import type { Trip, TripKind } from '@/records/trip';
import { getMapRouteForTrip } from '@/trips/store/tripRoute';

import type { MapCardProps } from './mapCard.types';
import { MapSkeleton } from './MapSkeleton';

const DestinationMap = lazy(() =>
  import('./DestinationMap').then((file) => ({ default: file.DestinationMap })),
);

interface Props extends MapCardProps {
  trip: Trip;
  tripType: TripKind;
}

/** The route of a whole trip. Draws nothing when no point of it has a position. */
export function TripMap({ trip, tripType, ...card }: Props) {
  return (
    <Suspense fallback={<MapSkeleton height={card.height} />}>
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
    </Suspense>
  );
}
