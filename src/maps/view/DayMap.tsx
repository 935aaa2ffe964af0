import type { DayItinerary, Trip, TripKind } from '@/records/trip';

import { LateMap } from './LateMap';
import type { MapCardProps } from './mapCard.types';

interface Props<Page> extends MapCardProps<Page> {
  day: DayItinerary;
  tripId?: number | null;
  tripType: TripKind;
  shareToken?: string | null;
  /** Of a shared trip. */
  publicSource?: Trip['public_source'];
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
