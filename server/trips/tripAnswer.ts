import type { Trip } from '../../src/records/trip';
import { joinSentences } from '../../src/wording/joinSentences';
import { calledIn } from '../planner/words/calledIn';
import { tell, tellAny, type Value } from '../planner/words/said';
import type { TripWords } from '../planner/words/tripWords';
import { tellingOf } from './day/dayTitle';
import { tellDay } from './day/tellDay';
import { tripSoFar } from './making';
import { nameFor } from './nameFor';
import { postPlanRun } from './postPlanRun';
import { regionFor } from './regionFor';
import { sharingOf } from './sharing';
import type { StoredDay, StoredTrip } from './trips';

/** What is said of the trip as a whole. */
export function textsOf({ content, record }: StoredTrip, words: TripWords) {
  const told = (value: Value) => tell(value, words);
  const planned_reason = joinSentences(content.reasons.map(told)) || null;
  return {
    name: nameFor({ content }, words),
    planned_reason,
    places_without_guide: content.withoutGuide.map(told),
    start_location: calledIn(record.start_location, words),
    end_location: calledIn(record.end_location, words),
    ...(record.trip && { trip: { ...record.trip, planned_reason } }),
  };
}

/** The trip as a reader has it at a moment: with its days, its chapters and how far they are. */
export function tripAnswer(
  trip: StoredTrip,
  days: StoredDay[],
  now: number,
  words: TripWords,
): Trip {
  const telling = tellingOf(trip, words);
  const told = days.map((day) => tellDay(day, telling));
  const dayRecords = told.map((day) => day.record);
  const whole: Trip = {
    ...trip.record,
    ...textsOf(trip, words),
    ...sharingOf(trip),
    state: 'planned',
    post_plan: postPlanRun(trip.postPlan, now),
    day_itineraries: dayRecords,
    timing_alert: { alerts: dayRecords.flatMap((day) => day.timing_alerts ?? []) },
    // The ship passes no place: maps set these days between their ports.
    route: told.filter(({ record }) => !record.at_sea).map((day) => day.routePoint),
    trip_sections: trip.record.trip_sections?.map((section, at) => ({
      ...section,
      ...chapterTexts(trip, at, words),
      region: regionFor({ ...trip.record, region: section.region }, words),
      day_itineraries: dayRecords.slice(
        (section.start_day_index ?? 1) - 1,
        section.end_day_index ?? 0,
      ),
    })),
  };
  return trip.making ? tripSoFar(whole, trip.making, now) : whole;
}

export function chapterTexts({ content }: StoredTrip, at: number, words: TripWords) {
  const { title, description } = content.chapters[at] ?? {};
  return { title: tellAny(title, words), description: tellAny(description, words) };
}
