import { useLoaded } from '@/core/client/useLoaded';
import type { DayItinerary } from '@/records/trip';
import { readDay } from '@/trips/open/readDay';

import type { Overview } from '../overview.types';

/** The day with all its stops. Those that the trip came with show until it is there. */
export function useSheetDay({ trip, tripType, offline }: Overview, known: DayItinerary) {
  const address = {
    id: trip.id,
    type: tripType,
    userId: trip.user_id,
    shareToken: trip.share_token,
  };
  const read = async (dayId: number) => {
    const day = await readDay(address, dayId, { trip, offline });
    if (!day) throw new Error(`Day ${dayId} is nowhere to be found`);
    return day;
  };
  const { data, error, retry } = useLoaded(read, known.id);
  return { day: data ?? (known.destinations?.length ? known : null), failed: !!error, retry };
}
