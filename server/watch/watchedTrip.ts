import type { DayItinerary, Trip } from '../../src/records/trip';
import { madeAt } from './signTime';
import type { Sign } from './watching';

/** Adds to each day where the traveller was last. */
export function withSigns<T extends Trip>(trip: T, signs: readonly Sign[]): T {
  // Of another day, something newer would hide the one that counts.
  const newest = signs.length ? madeAt(signs.at(-1)!) : 0;
  const shown = signs.filter((sign) => madeAt(sign) <= newest);
  const last = new Map(shown.map((sign) => [sign.day, sign]));
  const base = trip.day_itineraries?.some((day) => day.day_index === 0) ? 0 : 1;
  const withSign = (day: DayItinerary): DayItinerary => {
    const sign = last.get((day.day_index ?? 0) - base + 1);
    if (!sign) return day;
    const { kind, latitude, longitude } = sign;
    return {
      ...day,
      recent_visited_location: { latitude, longitude },
      recent_visited_location_updated_at: new Date(madeAt(sign)).toISOString(),
      recent_visited_location_sos: kind === 'sos',
    };
  };
  return {
    ...trip,
    day_itineraries: trip.day_itineraries?.map(withSign),
    trip_sections: trip.trip_sections?.map((section) => ({
      ...section,
      day_itineraries: section.day_itineraries?.map(withSign),
    })),
  };
}
