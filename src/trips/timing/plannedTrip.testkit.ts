import type { DestinationDetails } from '@/records/destination';
import type { DayItinerary, Trip } from '@/records/trip';

import { destinationDetails } from '../../../server/destinations/destinationDetails';
import { planTrip } from '../../../server/planner/planTrip';
import type { TripToTime } from './dayPlan';

/** A trip of the local backend, as the phone saves it. */
export function plannedTrip(query: string): TripToTime {
  const result = planTrip({ query, focusTags: [], today: '2027-03-10' });
  if ('refused' in result) throw new Error(`${query}: ${result.refused.failure_reason}`);
  const { facts, chapters } = result.planned;
  let id = 0;
  const days = chapters.flatMap((chapter) =>
    chapter.days.map((day): DayItinerary => {
      for (const stop of day.destinations) {
        Object.assign(stop, { trip_day_destination_id: ++id });
        if (!stop.stop_key) Object.assign(stop, { id, stop_key: `c:${id}` });
      }
      return { ...day, id: day.day_index };
    }),
  );
  const details = new Map<number, DestinationDetails>();
  for (const stop of days.flatMap(({ destinations }) => destinations ?? [])) {
    const known = destinationDetails(Number(stop.id));
    if (known) details.set(Number(stop.id), known);
  }
  return {
    trip: { ...facts, id: 7, type: 'user_trip', day_itineraries: days } satisfies Trip,
    dayItineraries: new Map(days.map((day) => [day.day_index!, day])),
    destinationDetails: details,
  };
}
