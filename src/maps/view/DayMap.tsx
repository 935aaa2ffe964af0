import type { DayItinerary } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';

import { LateMap } from './LateMap';
import type { MapCardProps } from './mapCard.types';

interface Props<Page> extends MapCardProps<Page> {
  day: DayItinerary;
  trip: TripAddress;
}

/** The stops of one day. Draws nothing when none of them has a position. */
export function DayMap<Page>({ day, ...more }: Props<Page>) {
  return (
    <LateMap
      route={day.destinations ?? []}
      days={[day]}
      dayId={day.id}
      updatedAt={day.updated_at}
      {...more}
    />
  );
}
