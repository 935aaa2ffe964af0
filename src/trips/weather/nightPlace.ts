import type { DayItinerary, Place } from '@/records/trip';

import { mapPositionOf } from '../facts/position';

/**
 * Where to ask for a day's weather: at its bed, or at the last stop on the map where the bed isn't on
 * it, since nobody knows the weather of a hotel's name.
 */
export function nightPlace({ location_for_sleep: bed, destinations }: DayItinerary): Place | null {
  if (!bed || typeof bed === 'string') return null;
  if (mapPositionOf(bed)) return bed;
  return destinations?.findLast((stop) => mapPositionOf(stop)) ?? bed;
}
