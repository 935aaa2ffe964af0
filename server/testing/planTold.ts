/*
 * Plans a trip in memory and adds the texts that a reader would see, without a server or stored
 * trips. The planner's result is dressed up as a stored trip, from which the trip, its chapters
 * and its days are then told in one language. The planner's own fields are kept beside the texts,
 * so tests can check both.
 */
import type { DayItinerary, Trip, TripStop } from '../../src/records/trip';
import type * as Plan from '../planner/days/plan.types';
import { planTrip as plan } from '../planner/planTrip';
import type { PlanRequest } from '../planner/reading/wish.types';
import { tripWords } from '../planner/words/tripWords';
import { inRows } from '../trips/day/dayEntries';
import { tellingOf } from '../trips/day/dayTitle';
import { tellDay } from '../trips/day/tellDay';
import { chapterTexts, textsOf } from '../trips/tripAnswer';
import type { StoredTrip } from '../trips/trips';

export type PlannedDay = Plan.PlannedDay & Pick<DayItinerary, Plan.DayText>;
type PlannedChapter = Omit<Plan.PlannedChapter, 'days'> &
  ReturnType<typeof chapterTexts> & { days: PlannedDay[] };

export interface PlannedTrip extends Omit<Plan.PlannedTrip, 'chapters' | 'facts'> {
  facts: Plan.PlannedTrip['facts'] & Pick<Trip, 'name' | 'planned_reason' | 'places_without_guide'>;
  chapters: PlannedChapter[];
}

/** The plan for a request with its texts, as a reader gets them: the traveller, unless another `locale` is given. */
export function planTrip(request: PlanRequest, locale = request.locale) {
  const result = plan(request);
  // A refusal is passed on as it is, so callers must tell the two results apart before they read
  // the plan.
  if ('refused' in result) return result;
  const { planned } = result;
  const words = tripWords(locale);
  const contents = planned.chapters.map((chapter) => chapter.content);
  const content = { ...planned.content, chapters: contents };
  // Only these three fields are filled, and the cast keeps the compiler from asking for the rest.
  // Whatever tells the trip must get by with them.
  const trip = { request, content, record: planned.facts } as StoredTrip;
  const telling = tellingOf(trip, words);

  function told({ content: of, route_point: routePoint, ...day }: Plan.PlannedDay): PlannedDay {
    // Stops that were never stored have no ids, so their position serves, counted from 1 within
    // the day.
    const destinations = day.destinations.map((stop, at): TripStop => ({
      ...stop,
      trip_day_destination_id: at + 1,
    }));
    // Gives each stop the same number as above. The search is by identity and so needs the
    // planner's own stops: among the copies it would find none and give 0.
    const own = inRows(of, (stop) => day.destinations.indexOf(stop) + 1);
    const record = { ...day, id: 0, destinations };
    const texts = tellDay({ id: 0, tripId: 0, record, routePoint, content: own }, telling).record;
    const { name, en_name, summary, en_description, details } = texts;
    // The stops returned are the planner's own, without the numbers made up for the telling.
    return {
      ...day,
      content: of,
      route_point: routePoint,
      name,
      en_name,
      summary,
      en_description,
      details,
    };
  }
  const chapters = planned.chapters.map((chapter, at) => ({
    ...chapter,
    ...chapterTexts(trip, at, words),
    days: chapter.days.map(told),
  }));
  // The texts are spread last, so they win over planner facts of the same name.
  const facts = { ...planned.facts, ...textsOf(trip, words) };
  return { planned: { ...planned, facts, chapters } satisfies PlannedTrip };
}
