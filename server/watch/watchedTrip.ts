import type { DayItinerary, Trip } from '../../src/records/trip';
import { newestSign } from './callsIn';
import type { Sign } from './watching';

/** Adds to each day where the traveller was last. */
export function withSigns<T extends Trip>(trip: T, signs: readonly Sign[]): T {
  const newest = newestSign(signs);
  // What was made later would hide the one that counts, also on another day.
  const shown = newest ? signs.slice(0, signs.indexOf(newest) + 1) : [];
  const last = new Map(shown.map((sign) => [sign.day, sign]));
  const base = trip.day_itineraries?.some((day) => day.day_index === 0) ? 0 : 1;
  const withSign = (day: DayItinerary): DayItinerary => {
    const sign = last.get((day.day_index ?? 0) - base + 1);
    if (!sign) return day;
    const { kind, latitude, longitude } = sign;
    return {
      ...day,
      recent_visited_location: { latitude, longitude },
      recent_visited_location_updated_at: sign.recorded_at,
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
