import type { DayItinerary, Trip } from '@/records/trip';

/** The trip after some fields of one of its days have changed. */
export function withDay(trip: Trip, changed: DayItinerary): Trip {
  const put = (days: DayItinerary[] | null | undefined) =>
    days?.map((day) => (day.id === changed.id ? { ...day, ...changed } : day));
  return {
    ...trip,
    day_itineraries: put(trip.day_itineraries),
    trip_sections: trip.trip_sections?.map((section) => ({
      ...section,
      day_itineraries: put(section.day_itineraries),
    })),
  };
}
