import type { DayItinerary } from '../../src/records/trip';
import type { Backend } from '../core/backend';
import { dateAt } from '../core/dates';
import { addDays, frameOf } from '../planner/guide/calendar';
import { firstOpening } from '../planner/guide/openHours';
import type { PlannedStop } from '../planner/days/plan.types';
import { longestRequest, planTrip } from '../planner/planTrip';
import { knownPlace } from './day/stopEntries';
import { inOldBed, nightsOnDates, wakingUpIn } from './nightsOnDates';
import { replanSteps, type PostPlan } from './postPlanRun';
import { tripsOf, type StoredTrip } from './trips';
import { withRows } from './withRows';

/** The checks that follow a plan, from that time on. */
export const newRun = ({ database, planningTime }: Backend, begun: number) => ({
  runId: `run-${database.newId()}`,
  begun,
  stepTime: planningTime / 2,
});

/** Stops with the hours at which they open on a date. */
export const openedOn = (date: string, stops: DayItinerary['destinations']) =>
  stops?.map((stop) => ({
    ...stop,
    first_opening_time: firstOpening(knownPlace(stop)?.place ?? {}, frameOf(date)),
  }));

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
    const dates = days.map((_, index) => addDays(from_date, index));
    const stays = nightsOnDates(
      days.map(({ record }) => record),
      dates,
    );
    for (const [index, day] of days.entries()) {
      const date = dates[index];
      const destinations = openedOn(date, day.record.destinations);
      const stay = stays[index];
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
  const today = dateAt(backend.now());
  const isOver = (index: number) => (days[index].record.date ?? today) < today;
  return backend.database.together(() => {
    if (fits) {
      for (const [index, { route_point, content, ...planned }] of fresh.entries()) {
        if (isOver(index)) continue;
        const { id, record } = days[index];
        const day = wakingUpIn(
          inOldBed(planned, record),
          fresh[index - 1]?.location_for_sleep,
          index > 0 ? trips.day(days[index - 1].id)!.record.location_for_sleep : null,
        );
        const indexOf = (stop: PlannedStop) => day.destinations.indexOf(stop);
        const stored = withRows(day, content, indexOf, backend.database);
        trips.putDay({
          ...days[index],
          content: stored.content,
          record: { ...stored.record, id, date: record.date, editable: true },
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
        steps: replanSteps(
          asked,
          fits ? fresh.flatMap((day, index) => (isOver(index) ? [] : day.day_index)) : [],
        ),
      },
    });
  });
}
