import type { DayItinerary, Trip } from '@/records/trip';

import { allDaysOf } from '../facts/tripDays';

interface Shown {
  trip: Trip | null;
  day: DayItinerary | null;
}

/** The trip repeats the alerts of its days. */
function withAlertsOf(edited: Map<number, DayItinerary>, trip: Trip): Trip {
  const changed = allDaysOf(trip).flatMap(({ id, timing_alerts: before }) => {
    const day = edited.get(id);
    return day && day.timing_alerts !== before ? day : [];
  });
  if (!changed.length) return trip;
  const indexes = changed.map(({ day_index }) => Number(day_index));
  const others = (trip.timing_alert?.alerts ?? []).filter(
    ({ day }) => !indexes.includes(Number(day)),
  );
  const alerts = [...others, ...changed.flatMap(({ timing_alerts }) => timing_alerts ?? [])];
  return { ...trip, timing_alert: { alerts } };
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
      ...withAlertsOf(edited, trip),
      day_itineraries: put(trip.day_itineraries),
      trip_sections: trip.trip_sections?.map((section) => ({
        ...section,
        day_itineraries: put(section.day_itineraries),
      })),
    },
  };
}
