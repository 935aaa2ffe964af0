import { lateView } from '@/core/ui/lateView';
import type { DayItinerary, TripKind } from '@/records/trip';

import type { MapCardProps } from './mapCard.types';
import { MapSkeleton } from './MapSkeleton';

const DestinationMap = lateView(
  () => import('./DestinationMap').then((file) => file.DestinationMap),
  MapSkeleton,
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
  );
}
