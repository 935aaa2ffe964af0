import type { Trip } from '../../src/records/trip';
import { tripSoFar } from './making';
import { postPlanRun } from './postPlanRun';
import { sharingOf } from './sharing';
import type { StoredDay, StoredTrip } from './trips';

/** The trip as the app reads it at a moment: with its days, its chapters and how far they are. */
export function tripAnswer(trip: StoredTrip, days: StoredDay[], now: number): Trip {
  const dayRecords = days.map((day) => day.record);
  const whole: Trip = {
    ...trip.record,
    ...sharingOf(trip),
    state: 'planned',
    post_plan: postPlanRun(trip.postPlan, now),
    day_itineraries: dayRecords,
    timing_alert: { alerts: dayRecords.flatMap((day) => day.timing_alerts ?? []) },
    // The ship passes no place: maps set these days between their ports.
    route: days.filter(({ record }) => !record.at_sea).map((day) => day.routePoint),
    trip_sections: trip.record.trip_sections?.map((section) => ({
      ...section,
      day_itineraries: dayRecords.slice(
        (section.start_day_index ?? 1) - 1,
        section.end_day_index ?? 0,
      ),
    })),
  };
  return trip.making ? tripSoFar(whole, trip.making, now) : whole;
}
