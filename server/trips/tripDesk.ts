/*
 * Plans a trip, stores it with its days, closes it when its planning time is over and builds what
 * a reader gets. The plan is complete as soon as start returns; what unfolds with the clock is the
 * making record beside it. finishDue closes that record, attaches the checks and gives an owner a
 * copy, so no copy made here exists before it has run. startEarlier runs both steps at once by
 * dating the start a day back. All state lies in the backend's database, reached through tripsOf.
 */
import type { Trip, TripSection } from '../../src/records/trip';
import type { Backend } from '../core/backend';
import { dateAt } from '../core/dates';
import { stateOf } from '../core/stateOf';
import { notificationsOf } from '../notifications/notifications';
import type { PlannedTrip } from '../planner/days/plan.types';
import { planTrip } from '../planner/planTrip';
import type { PlanRequest } from '../planner/reading/wish.types';
import type { TripWords } from '../planner/words/tripWords';
import { keepCopy } from './copyTrip';
import { withAlerts } from './day/dayHours';
import { readBy } from './ownWishes';
import { planMaking, sectionsAt } from './making';
import { nameFor } from './nameFor';
import { planChecks } from './planChecks';
import { newRun } from './replan';
import { tripAnswer } from './tripAnswer';
import { tripsOf, type BookedBed, type StoredTrip } from './trips';
import { withRows } from './withRows';

/**
 * Compared with a plain greater-than: a trip of 7 days has no sections, one of 8 days has them.
 */
const LONG_TRIP_DAYS = 7;
const A_DAY = 86_400_000;

interface StartOptions {
  more?: Partial<Trip>;
  begun?: number;
  /** The number of its first day. */
  firstDay?: 0 | 1;
}

/**
 * A month that was asked for wins over the one in the start date, where 2031-07-14 gives '07' and
 * so 7. With neither, Number yields NaN, which the last step turns into null.
 */
const monthOf = (planned: PlannedTrip | null) =>
  Number(planned?.facts.planned_month ?? planned?.facts.from_date?.slice(5, 7)) || null;

/**
 * A night counts only with a date, a place and a stay whose source is something other than
 * 'suggested'. The empty array makes flatMap drop the other nights.
 */
const bedsInPapers = ({ chapters }: PlannedTrip): BookedBed[] =>
  chapters
    .flatMap(({ days }) => days)
    .flatMap(({ date, stay, location_for_sleep: place }) =>
      date && place && stay?.source && stay.source !== 'suggested' ? { date, place, stay } : [],
    );

export const deskOf = stateOf(openTripDesk);

/** Has trips planned, hands them out as far as they are written, and files the finished ones. */
function openTripDesk(backend: Backend) {
  const { now, planningTime, database } = backend;
  const trips = tripsOf(backend);

  // Numbers the days through all chapters in one run: chapters of 2 and 3 days get 1 to 5, or 0 to
  // 4 when firstDay is 0. Texts and route point are taken out of the day, as they are stored
  // beside its record.
  function storeDays(tripId: number, planned: PlannedTrip, firstDay: 0 | 1) {
    const days = planned.chapters.flatMap((chapter) => chapter.days);
    for (const [index, { route_point, content, ...day }] of days.entries()) {
      const id = database.newId();
      // Stops are found by object identity, so the search has to use the planner's own
      // destinations, not the copies that withRows makes. A stop that isn't among them gets row 0.
      const stored = withRows(day, content, (stop) => day.destinations.indexOf(stop), database);
      trips.putDay({
        id,
        tripId,
        content: stored.content,
        record: { ...stored.record, id, day_index: index + firstDay },
        routePoint: { ...route_point, day_itinerary_id: id },
      });
    }
  }

  function sectionsOf({ chapters }: PlannedTrip): TripSection[] {
    let dayBefore = 0;
    return chapters.map(({ days, content: _texts, ...chapter }, index) => ({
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
    options: StartOptions = {},
  ): StoredTrip {
    const result = planTrip(request);
    const begun = options.begun ?? now();
    // A refused request is stored as well: without days, with empty content, and with the refusal
    // as failure in its making.
    const planned = 'planned' in result ? result.planned : null;
    const days = planned?.chapters.flatMap((chapter) => chapter.days).length ?? 0;
    // The name is split off because a stored record has none; it goes into the content, where an
    // empty one leaves the planner's name standing.
    const { name, ...more } = options.more ?? {};
    const sections = planned && days > LONG_TRIP_DAYS ? sectionsOf(planned) : null;
    return database.together(() => {
      const id = database.newId();
      if (planned) storeDays(id, planned, options.firstDay ?? 1);
      // Later entries of the record win: the planner's facts over the request's tags, options.more
      // over those facts, and id, type and creation time over everything.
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
        content: {
          ...(planned?.content ?? { name: null, reasons: [], withoutGuide: [] }),
          ...(name && { name }),
          chapters: sections && planned ? planned.chapters.map(({ content }) => content) : [],
        },
        asWritten: planned?.asWritten,
        flights: planned?.flights,
        beds: planned ? bedsInPapers(planned) : [],
        plannedFor: monthOf(planned),
        record: {
          focus_tags: request.focusTags,
          ...planned?.facts,
          ...more,
          ...(sections && { trip_sections: sections, total_sections: sections.length }),
          id,
          type: 'trip',
          created_at: new Date(begun).toISOString(),
        },
      });
    });
  }

  /** Enters what the clock has finished since the last look, so that a restart loses no trip. */
  function finishDue() {
    // The rows are read in full before the loop writes to any of them. A trip stored as closed has
    // no due time left, so the next look passes it by and makes no second copy.
    for (const trip of trips.due(now())) {
      database.together(() => {
        const making = { ...trip.making!, closed: true };
        // A failed trip is only closed: it gets no checks, no copy and no notice.
        if (making.failure) return trips.put({ ...trip, making });
        // The run and the sections are given the time at which planning ended, not the present
        // one, so a late look after a restart doesn't shift them.
        const finished = trips.put({
          ...trip,
          making,
          postPlan: {
            ...newRun(backend, making.until),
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
        // Copied from the finished trip, not from the one the loop holds, which is still open. The
        // notice then leads to the copy's id.
        const copy = keepCopy(backend, finished, trip.owner);
        notificationsOf(backend).add(trip.owner, {
          title: (words) => words.say('trip_ready', {}),
          body: (words) => nameFor(copy, words) ?? '',
          data: { screen: 'user_trip', user_trip_preference_id: copy.id },
        });
      });
    }
  }

  /** A trip that was there before anybody asked: its owner's copy, if it has an owner. */
  function startEarlier(
    request: Pick<PlanRequest, 'query' | 'locale'>,
    owner: number | null,
    options: Omit<StartOptions, 'begun'> = {},
  ): StoredTrip | undefined {
    // The request counts today from the real clock, although the planning is dated a day earlier.
    const asked = { ...request, focusTags: [], today: dateAt(now()) };
    // Relies on planning taking less than a day: its end then already lies in the past, and the
    // finishDue below closes the trip at once.
    const { id } = start(asked, owner, { ...options, begun: now() - A_DAY });
    finishDue();
    // Without an owner the planned trip itself is returned. With one it is the first copy, or
    // undefined if planning was refused and none was made.
    return owner === null ? trips.get(id)! : trips.copiesOf(id)[0];
  }

  /** The trip as its reader has it at this moment. */
  function answer(trip: StoredTrip, words: TripWords, reader = trip.owner) {
    // Alerts are added when the trip is read and aren't written back. What the reader gets also
    // depends on the present time, so the same stored trip can give a fuller answer later.
    const days = trips.days(trip.id).map((day) => withAlerts(backend, day));
    const read = readBy(reader, trip, days);
    return tripAnswer(read.trip, read.days, now(), words);
  }

  return { start, startEarlier, finishDue, answer };
}
