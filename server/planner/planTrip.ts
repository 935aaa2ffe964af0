import { dayFrames } from './calendar';
import { planLegs } from './planLegs';
import type { PlanRequest, PlanResult } from './plan.types';
import { readRequest } from './readRequest';
import { tripFacts } from './tripFacts';
import { tripRoute } from './tripRoute';
import { tripWords } from './tripWords';

const longestTrip = 30;

const refusals = {
  no_trip: {
    error_code: 'not_travel_content',
    failure_reason: 'This does not read like a trip. Name a place and how long you want to stay.',
  },
  unknown_place: {
    error_code: 'planning_failed',
    failure_reason: 'We could not find that place. Name the nearest larger town instead.',
  },
  too_long: {
    error_code: 'day_limit_exceeded',
    failure_reason: `A trip can have up to ${longestTrip} days.`,
  },
} as const;

/** Plans the trip that a traveller describes. The same request always gives the same trip. */
export function planTrip(request: PlanRequest): PlanResult {
  const read = readRequest(request);
  if ('refused' in read) return { refused: refusals[read.refused] };
  const { wish } = read;
  if (wish.days > longestTrip) return { refused: refusals.too_long };
  const { legs, note } = tripRoute(wish);
  const facts = tripFacts(wish, legs, request);
  const frames = dayFrames(wish, Number(facts.planned_month));
  const chapters = planLegs(legs, frames, wish, request.near, note, tripWords(request.locale));
  // The trip begins and ends on the road: nobody sleeps there on the last day.
  chapters[0]!.days[0]!.location_to_start = facts.start_location ?? null;
  const last = chapters.at(-1)!.days.at(-1)!;
  last.location_for_sleep = facts.end_location ?? null;
  last.destinations = last.destinations.filter((stop) => stop.stop_key !== last.stay?.stop_key);
  last.stay = null;
  return { planned: { facts, chapters } };
}
