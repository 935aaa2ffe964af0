import type { Place } from '../../src/records/trip';
import { flyOnDays } from './days/flightFacts';
import type { PlannedChapter, PlannedDay, PlanResult } from './days/plan.types';
import { beginWith, endOnRoad, planLegs } from './days/planLegs';
import { tripContent, tripFacts } from './days/tripFacts';
import { tripNotes } from './days/tripNotes';
import { flightHome, takeTrainHome } from './days/wayHome';
import { wayThere } from './days/wayThere';
import { hasTowns, tripRoute, type TripRoute } from './days/tripRoute';
import { dayFrames } from './guide/calendar';
import { ownNameOf } from './guide/places';
import { readRequest } from './reading/readRequest';
import type { Leg, PlanRequest } from './reading/wish.types';
import { calledIn } from './words/calledIn';
import { canRead } from './words/canRead';
import { tripWords, type TripWords } from './words/tripWords';

const longestTrip = 30;
/** In characters. Nobody writes so much about a trip, and reading more would keep others waiting. */
export const longestRequest = 20_000;

const refusalCodes = {
  no_trip: 'not_travel_content',
  // The app has a text of its own for 'planning_failed', which doesn't say what to do.
  unknown_place: 'place_not_found',
  too_long: 'day_limit_exceeded',
  too_much_text: 'text_too_long',
} as const;

function refusal(reason: keyof typeof refusalCodes, request: PlanRequest) {
  const count = reason === 'too_much_text' ? longestRequest : longestTrip;
  const failure_reason = tripWords(request.locale).say(reason, { count });
  return { error_code: refusalCodes[reason], failure_reason };
}

/** A request is read to refuse it, and again to plan it. */
const lastRead = new WeakMap<PlanRequest, ReturnType<typeof readAnew>>();

function read(request: PlanRequest) {
  const result = lastRead.get(request) ?? readAnew(request);
  lastRead.set(request, result);
  return result;
}

function readAnew(request: PlanRequest) {
  // Some signs stand for many letters.
  const { length } = request.query.normalize('NFKC');
  if (length > longestRequest) return { refused: refusal('too_much_text', request) };
  const result = readRequest(request);
  if ('refused' in result) return { refused: refusal(result.refused, request) };
  if (result.wish.days > longestTrip) return { refused: refusal('too_long', request) };
  return hasTowns(result.wish) ? result : { refused: refusal('unknown_place', request) };
}

/** Why no trip can be made of a request; null when one can. */
export function refusalOf(request: PlanRequest) {
  const result = read(request);
  return 'refused' in result ? result.refused : null;
}

/** Towns are called as the traveller calls them. */
function nameTowns(days: PlannedDay[], ends: (Place | null | undefined)[], words: TripWords): void {
  const places = days.flatMap((day) => [
    ...day.destinations,
    day.location_to_start,
    day.location_for_sleep,
    day.route_point,
  ]);
  for (const place of [...places, ...ends]) if (place) place.name = calledIn(place, words).name;
}

/** The guide's names are English: whoever reads another language may ask for the places' own, if they can read them. */
function offerNames(days: PlannedDay[], { language }: TripWords): void {
  for (const stop of days.flatMap(({ destinations }) => destinations)) {
    const own = ownNameOf(Number(stop.id));
    if (own && own !== stop.name && canRead(own, language)) stop.can_fix_name = true;
  }
}

function showsOutings({ legs, chapters }: { legs: Leg[]; chapters: PlannedChapter[] }): boolean {
  const stops = chapters.flatMap(({ days }) => days).flatMap(({ destinations }) => destinations);
  const outings = legs.flatMap((leg) => leg.outings ?? []);
  return outings.every(({ trip }) => stops.some(({ id }) => id === trip.id));
}

/** Plans the trip that a traveller describes. The same request always gives the same trip. */
export function planTrip(request: PlanRequest): PlanResult {
  const result = read(request);
  if ('refused' in result) return result;
  const { wish } = result;
  const words = tripWords(request.locale);
  const planOn = ({ legs, note }: TripRoute) => {
    const way = wayThere(legs, wish, request.near);
    const facts = tripFacts(wish, legs, request, way);
    const frames = dayFrames(wish, Number(facts.planned_month));
    return { legs, facts, frames, chapters: planLegs(legs, frames, wish, way, note, words) };
  };
  const usual = planOn(tripRoute(wish));
  // Where a town can't be seen from the city next to it, because it is closed then, one moves there.
  const { legs, facts, frames, chapters } = showsOutings(usual)
    ? usual
    : planOn(tripRoute(wish, false));
  const days = chapters.flatMap((chapter) => chapter.days);
  // The trip begins and ends on the road: nobody sleeps there on the last day.
  days[0].location_to_start = facts.start_location ?? null;
  endOnRoad(days.at(-1)!, facts.end_location ?? null);
  beginWith(
    days[0],
    tripNotes(wish, legs, days, words).map((note) => [note]),
  );
  const flights = wish.flights ?? flightHome(wish, legs.at(-1)!, days.at(-1)!);
  flyOnDays(days, flights);
  takeTrainHome(days.at(-1)!, wish);
  nameTowns(days, [facts.start_location, facts.end_location], words);
  if (words.language !== 'en') offerNames(days, words);
  for (const [at, day] of days.entries()) if (!day.date) day.content.weekday = frames[at].weekday;
  const content = tripContent(wish, legs, days, request);
  return { planned: { facts, content, chapters, asWritten: !!wish.own, flights } };
}
