import { dayFrames } from './calendar';
import { planLegs } from './planLegs';
import type { PlanRequest, PlanResult } from './plan.types';
import { readRequest } from './readRequest';
import { tripFacts } from './tripFacts';
import { tripRoute } from './tripRoute';
import { tripWords } from './tripWords';

const longestTrip = 30;

const refusalCodes = {
  no_trip: 'not_travel_content',
  // The app has a text of its own for 'planning_failed', which doesn't say what to do.
  unknown_place: 'place_not_found',
  too_long: 'day_limit_exceeded',
} as const;

function refusal(reason: keyof typeof refusalCodes, request: PlanRequest) {
  const failure_reason = tripWords(request.locale).say(reason, { count: longestTrip });
  return { error_code: refusalCodes[reason], failure_reason };
}

/** Why no trip can be made of a request; null when one can. */
export function refusalOf(request: PlanRequest) {
  const read = readRequest(request);
  if ('refused' in read) return refusal(read.refused, request);
  return read.wish.days > longestTrip ? refusal('too_long', request) : null;
}

/** Plans the trip that a traveller describes. The same request always gives the same trip. */
export function planTrip(request: PlanRequest): PlanResult {
  const read = readRequest(request);
  if ('refused' in read) return { refused: refusal(read.refused, request) };
  const { wish } = read;
  if (wish.days > longestTrip) return { refused: refusal('too_long', request) };
  const { legs, note } = tripRoute(wish);
  const facts = tripFacts(wish, legs, request);
  const frames = dayFrames(wish, Number(facts.planned_month));
  const chapters = planLegs(legs, frames, wish, request.near, note, tripWords(request.locale));
  // The trip begins and ends on the road: nobody sleeps there on the last day.
  chapters[0]!.days[0]!.location_to_start = facts.start_location ?? null;
  const last = chapters.at(-1)!.days.at(-1)!;
  last.location_for_sleep = facts.end_location ?? null;
  const night = last.stay?.stop_key;
  if (night) last.destinations = last.destinations.filter((stop) => stop.stop_key !== night);
  last.stay = null;
  return { planned: { facts, chapters } };
}
