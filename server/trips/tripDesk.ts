import type { DayItinerary, Trip, TripSection, TripStop } from '../../src/records/trip';
import type { Backend } from '../core/backend';
import { stateOf } from '../core/stateOf';
import { notificationsOf } from '../notifications/notifications';
import type { PlannedTrip } from '../planner/days/plan.types';
import { frameOf } from '../planner/guide/calendar';
import { firstOpening } from '../planner/guide/openHours';
import { placeById } from '../planner/guide/places';
import { longestRequest, planTrip } from '../planner/planTrip';
import type { PlanRequest } from '../planner/reading/wish.types';
import { tripWords } from '../planner/words/tripWords';
import { dateAfter } from './dates';
import { withAlerts } from './hours/dayHours';
import { planMaking, sectionsAt } from './making';
import { planChecks } from './planChecks';
import { replanSteps, type PostPlan } from './postPlanRun';
import { publicDay, publicTrip } from './publicTrip';
import { tripAnswer } from './tripAnswer';
import { tripsOf, type StoredTrip } from './trips';

const LONG_TRIP_DAYS = 7;

const monthOf = (planned: PlannedTrip | null) =>
  Number(planned?.facts.planned_month ?? planned?.facts.from_date?.slice(5, 7)) || null;

export const deskOf = stateOf(openTripDesk);

/** Has trips planned, hands them out as far as they are written, and files the finished ones. */
function openTripDesk(backend: Backend) {
  const { now, planningTime, database } = backend;
  const trips = tripsOf(backend);

  /** A place of the traveller's own is known by an id that it keeps in every copy. */
  function withOwnKey(stop: TripStop): TripStop {
    if (stop.stop_kind !== 'custom' || stop.stop_key) return stop;
    const id = database.newId();
    return { ...stop, id, custom_place_id: id, stop_key: `c:${id}` };
  }

  /** Each place in a day has a row id of its own, so that the same place can stand there twice. */
  function withRows<Day extends Pick<DayItinerary, 'destinations' | 'stay'>>(day: Day) {
    const destinations = day.destinations?.map((stop) => ({
      ...withOwnKey(stop),
      trip_day_destination_id: database.newId(),
    }));
    const key = day.stay?.stop_key;
    const night = key ? destinations?.findLast(({ stop_key }) => stop_key === key) : null;
    const row = night && { trip_day_destination_id: night.trip_day_destination_id };
    return { ...day, destinations, stay: day.stay && { ...day.stay, ...row } };
  }

  function storeDays(tripId: number, planned: PlannedTrip, firstDay: 0 | 1) {
    const days = planned.chapters.flatMap((chapter) => chapter.days);
    for (const [index, { route_point, ...day }] of days.entries()) {
      const id = database.newId();
      const record = { ...withRows(day), id, day_index: index + firstDay };
      trips.putDay({ id, tripId, record, routePoint: { ...route_point, day_itinerary_id: id } });
    }
  }

  function sectionsOf({ chapters }: PlannedTrip): TripSection[] {
    let dayBefore = 0;
    return chapters.map(({ days, ...chapter }, index) => ({
      ...chapter,
      id: database.newId(),
      section_number: index + 1,
      days: days.length,
      start_day_index: dayBefore + 1,
      end_day_index: (dayBefore += days.length),
    }));
  }

  /** Starts planning. The answer knows the length of the trip, its days follow. */
  function start(
    request: PlanRequest,
    owner: number | null,
    options: { more?: Partial<Trip>; begun?: number; firstDay?: 0 | 1 } = {},
  ): StoredTrip {
    const result = planTrip(request);
    const begun = options.begun ?? now();
    const planned = 'planned' in result ? result.planned : null;
    const days = planned?.chapters.flatMap((chapter) => chapter.days).length ?? 0;
    const sections = planned && days > LONG_TRIP_DAYS ? sectionsOf(planned) : null;
    return database.together(() => {
      const id = database.newId();
      if (planned) storeDays(id, planned, options.firstDay ?? 1);
      return trips.put({
        id,
        kind: 'trip',
        owner,
        plannedTrip: null,
        making: {
          ...planMaking(begun, planningTime, sections?.length ?? 0),
          ...('refused' in result && { failure: result.refused }),
        },
        postPlan: null,
        shareToken: null,
        request,
        names: planned?.names,
        asWritten: planned?.asWritten,
        plannedFor: monthOf(planned),
        record: {
          focus_tags: request.focusTags,
          ...planned?.facts,
          ...options.more,
          ...(sections && { trip_sections: sections, total_sections: sections.length }),
          id,
          type: 'trip',
          created_at: new Date(begun).toISOString(),
        },
      });
    });
  }

  const newRun = (begun: number) => ({
    runId: `run-${database.newId()}`,
    begun,
    stepTime: planningTime / 2,
  });

  /** A copy of a trip for a traveller to keep and change. */
  function keepCopy(
    source: StoredTrip,
    owner: number,
    dayOf = (day: DayItinerary, _index: number) => day,
  ) {
    return database.together(() => {
      const id = database.newId();
      for (const [index, day] of trips.days(source.id).entries()) {
        const dayId = database.newId();
        const record = dayOf(day.record, index);
        trips.putDay({
          id: dayId,
          tripId: id,
          record: {
            ...withRows(record),
            id: dayId,
            editable: true,
          },
          routePoint: { ...day.routePoint, day_itinerary_id: dayId },
        });
      }
      const { no_of_days, planned_month, planned_reason, country_codes } = source.record;
      return trips.put({
        ...source,
        id,
        kind: 'user_trip',
        owner,
        plannedTrip: source.plannedTrip ?? source.id,
        making: null,
        shareToken: null,
        shared: undefined,
        pinned: false,
        record: {
          ...source.record,
          id,
          type: 'user_trip',
          trip_id: source.plannedTrip ?? source.id,
          user_id: owner,
          trip: { no_of_days, planned_month, planned_reason, country_codes },
          created_at: new Date(now()).toISOString(),
        },
      });
    });
  }

  /** A trip of its own like this one, without its owner's bookings and their place in a group. */
  const clone = (source: StoredTrip, owner: number) =>
    keepCopy(
      {
        ...source,
        postPlan: null,
        record: { ...publicTrip(source.record), agency_departure: undefined },
      },
      owner,
      // Whoever edits the days reads their numbers, which count from 1.
      (day, index) => ({ ...publicDay(day), day_index: index + 1 }),
    );

  /** Enters what the clock has finished since the last look, so that a restart loses no trip. */
  function finishDue() {
    for (const trip of trips.due(now())) {
      database.together(() => {
        const making = { ...trip.making!, closed: true };
        if (making.failure) return trips.put({ ...trip, making });
        const finished = trips.put({
          ...trip,
          making,
          postPlan: {
            ...newRun(making.until),
            kind: 'plan',
            steps: planChecks(
              trips.days(trip.id).map((day) => day.record),
              trip.asWritten ?? false,
            ),
          },
          record: {
            ...trip.record,
            trip_sections: sectionsAt(trip.record.trip_sections, making, making.until),
          },
        });
        if (trip.owner === null) return finished;
        const copy = keepCopy(finished, trip.owner);
        notificationsOf(backend).add(trip.owner, {
          title: tripWords(trip.request.locale).say('trip_ready', {}),
          body: copy.record.name ?? '',
          data: { screen: 'user_trip', user_trip_preference_id: copy.id },
        });
      });
    }
  }

  /** The trip as the app reads it at this moment. */
  const answer = (trip: StoredTrip) =>
    tripAnswer(
      trip,
      trips.days(trip.id).map((day) => withAlerts(backend, day)),
      now(),
    );

  /** Moves the trip to other dates; its days keep their content. */
  function setDates(trip: StoredTrip, from_date: string, to_date: string): StoredTrip {
    return database.together(() => {
      for (const [index, day] of trips.days(trip.id).entries()) {
        const date = dateAfter(from_date, index);
        const destinations = day.record.destinations?.map((stop) => {
          // A traveller's own place has an id of another series.
          const known = stop.stop_kind === 'custom' ? null : placeById(Number(stop.id));
          const place = known?.place ?? {};
          return { ...stop, first_opening_time: firstOpening(place, frameOf(date)) };
        });
        trips.putDay({ ...day, record: { ...day.record, date, destinations } });
      }
      return trips.put({
        ...trip,
        record: { ...trip.record, from_date, to_date, dates_assumed: false },
      });
    });
  }

  /** Writes the days anew for the season of the trip's dates; the trip and its days stay the same ones. */
  function replan(trip: StoredTrip, asked: NonNullable<PostPlan['asked']>): StoredTrip {
    const { query, ...request } = trip.request;
    const dates = `${asked.from_date} to ${asked.to_date}`;
    const dated = `${dates}: ${query}`.slice(0, longestRequest);
    const result = planTrip({ ...request, query: dated });
    const fresh =
      'planned' in result ? result.planned.chapters.flatMap((chapter) => chapter.days) : [];
    const days = trips.days(trip.id);
    const fits = fresh.length === days.length;
    return database.together(() => {
      if (fits) {
        for (const [index, { route_point, ...day }] of fresh.entries()) {
          const { id, record } = days[index];
          trips.putDay({
            ...days[index],
            record: {
              ...withRows(day),
              id,
              date: record.date,
              editable: true,
            },
            routePoint: { ...route_point, day_itinerary_id: id },
          });
        }
      }
      return trips.put({
        ...trip,
        plannedFor: fits ? (asked.month ?? null) : trip.plannedFor,
        postPlan: {
          ...newRun(now()),
          kind: 'replan',
          asked,
          steps: replanSteps(asked, fits ? fresh.map((day) => day.day_index) : []),
        },
      });
    });
  }

  return { start, keepCopy, clone, finishDue, answer, setDates, replan };
}
