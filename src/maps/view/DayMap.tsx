import { lazy, Suspense } from 'react';

import type { DayItinerary, TripKind } from '@/records/trip';

import type { MapCardProps } from './mapCard.types';
import { MapSkeleton } from './MapSkeleton';

const DestinationMap = lazy(() =>
  import('./DestinationMap').then((file) => ({ default: file.DestinationMap })),
);

interface Props extends MapCardProps {
  day: DayItinerary;
  tripId?: number | null;
  tripType: TripKind;
  shareToken?: string | null;
}

/** The stops of one day. Draws nothing when none of them has a position. */
export function DayMap({ day, tripId, tripType, shareToken, ...card }: Props) {
  return (
    <Suspense fallback={<MapSkeleton height={card.height} />}>
      <DestinationMap
        route={day.destinations ?? []}
        days={[day]}
        dayId={day.id}
        tripId={tripId}
        tripType={tripType}
        shareToken={shareToken}
        updatedAt={day.updated_at}
        {...card}
      />
    </Suspense>
  );
}
