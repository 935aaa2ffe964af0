import type { DayItinerary, Trip } from '@/records/trip';

/** The trip after one of its days changed: where one sleeps shows in its other days, too. */
export function withDay(trip: Trip, day: DayItinerary): Trip {
  const { location_for_sleep, stay } = day;
  const changed = { location_for_sleep, ...('stay' in day && { stay }) };
  const put = (days: DayItinerary[] | null | undefined) =>
    days?.map((other) => (other.id === day.id ? { ...other, ...changed } : other));
  return {
    ...trip,
    day_itineraries: put(trip.day_itineraries),
    trip_sections: trip.trip_sections?.map((section) => ({
      ...section,
      day_itineraries: put(section.day_itineraries),
    })),
  };
}
