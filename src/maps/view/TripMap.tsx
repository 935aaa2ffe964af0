import type { Trip, TripKind } from '@/records/trip';
import { mapRouteOf } from '@/trips/facts/overviewRoute';
import { allDaysOf } from '@/trips/facts/tripDays';

import { LateMap } from './LateMap';
import type { MapCardProps } from './mapCard.types';

interface Props<Page> extends MapCardProps<Page> {
  trip: Trip;
  tripType: TripKind;
}

/** The route of a whole trip. Draws nothing when no point of it has a position. */
export function TripMap<Page>({ trip, tripType, ...card }: Props<Page>) {
  return (
    <LateMap
      route={mapRouteOf(trip)}
      days={allDaysOf(trip)}
      trip={{
        id: trip.id,
        type: tripType,
        shareToken: trip.share_token,
        isWatchOverMe: trip.is_watch_over_me,
      }}
      updatedAt={trip.updated_at}
      {...card}
    />
  );
}
