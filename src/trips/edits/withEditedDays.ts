import type { DayItinerary, Trip } from '@/records/trip';

import { allDaysOf } from '../facts/tripDays';

interface Shown {
  trip: Trip | null;
  day: DayItinerary | null;
}

/** What a page shows of a trip, after a change of its days. `edit` answers those that are others then. */
export function withEditedDays<S extends Shown>(
  shown: S,
  edit: (days: DayItinerary[]) => Iterable<DayItinerary>,
): S {
  const { trip, day } = shown;
  // A trip may list its days without their stops.
  const others = allDaysOf(trip).filter(({ id, destinations }) => destinations && id !== day?.id);
  const edited = new Map([...edit(day ? [...others, day] : others)].map((one) => [one.id, one]));
  if (!edited.size) return shown;
  const put = <Days extends DayItinerary[] | null | undefined>(days: Days) =>
    days?.map((one) => edited.get(one.id) ?? one);
  return {
    ...shown,
    day: day && (edited.get(day.id) ?? day),
    trip: trip && {
      ...trip,
      day_itineraries: put(trip.day_itineraries),
      trip_sections: trip.trip_sections?.map((section) => ({
        ...section,
        day_itineraries: put(section.day_itineraries),
      })),
    },
  };
}
