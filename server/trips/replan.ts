import type { Backend } from '../core/backend';
import { addDays, frameOf } from '../planner/guide/calendar';
import { firstOpening } from '../planner/guide/openHours';
import { placeById } from '../planner/guide/places';
import { longestRequest, planTrip } from '../planner/planTrip';
import { bookedNights, inOldBed } from './nightsOnDates';
import { replanSteps, type PostPlan } from './postPlanRun';
import { tripsOf, type StoredTrip } from './trips';
import { withRows } from './withRows';

/** The checks that follow a plan, from that time on. */
export const newRun = ({ database, planningTime }: Backend, begun: number) => ({
  runId: `run-${database.newId()}`,
  begun,
  stepTime: planningTime / 2,
});

/** Moves the trip to other dates; its days keep their content. */
export function setDates(
  backend: Backend,
  trip: StoredTrip,
  from_date: string,
  to_date: string,
): StoredTrip {
  const trips = tripsOf(backend);
  return backend.database.together(() => {
    const days = trips.days(trip.id);
    const stayOn = bookedNights(days.map(({ record }) => record));
    for (const [index, day] of days.entries()) {
      const date = addDays(from_date, index);
      const destinations = day.record.destinations?.map((stop) => {
        // A traveller's own place has an id of another series.
        const known = stop.stop_kind === 'custom' ? null : placeById(Number(stop.id));
        const place = known?.place ?? {};
        return { ...stop, first_opening_time: firstOpening(place, frameOf(date)) };
      });
      const stay = stayOn(day.record.stay, date);
      trips.putDay({ ...day, record: { ...day.record, date, destinations, stay } });
    }
    return trips.put({
      ...trip,
      record: { ...trip.record, from_date, to_date, dates_assumed: false },
    });
  });
}

/** Writes the days anew for the season of the trip's dates; the trip and its days stay the same ones. */
export function replan(
  backend: Backend,
  trip: StoredTrip,
  asked: NonNullable<PostPlan['asked']>,
): StoredTrip {
  const trips = tripsOf(backend);
  const { query, ...request } = trip.request;
  const dates = `${asked.from_date} to ${asked.to_date}`;
  const dated = `${dates}: ${query}`.slice(0, longestRequest);
  const result = planTrip({ ...request, query: dated });
  const fresh =
    'planned' in result ? result.planned.chapters.flatMap((chapter) => chapter.days) : [];
  const days = trips.days(trip.id);
  const fits = fresh.length === days.length;
  return backend.database.together(() => {
    if (fits) {
      for (const [index, { route_point, ...planned }] of fresh.entries()) {
        const { id, record } = days[index];
        const day = inOldBed(planned, record);
        trips.putDay({
          ...days[index],
          record: { ...withRows(day, backend.database), id, date: record.date, editable: true },
          routePoint: { ...route_point, day_itinerary_id: id },
        });
      }
    }
    return trips.put({
      ...trip,
      plannedFor: fits ? (asked.month ?? null) : trip.plannedFor,
      postPlan: {
        ...newRun(backend, backend.now()),
        kind: 'replan',
        asked,
        steps: replanSteps(asked, fits ? fresh.map((day) => day.day_index) : []),
      },
    });
  });
}
