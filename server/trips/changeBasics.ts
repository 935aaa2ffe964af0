/*
 * Takes a request to change a user trip, checks what it wishes for and stores it. Facts such as
 * the name and the travellers are merged first; dates come after, since they may clash with a plan
 * that is still being worked on or with the season it was made for. The answer holds the trip, and
 * a replan entry if planning has started again. Whatever does not fit ends in a Refusal.
 */
import type { Trip } from '../../src/records/trip';
import type { Backend } from '../core/backend';
import { Refusal } from '../core/refusal';
import { say } from '../planner/words/said';
import { isDate } from '../core/dates';
import { isPolishing } from './postPlanRun';
import { replan, setDates } from './replan';
import { seasonAt } from './season';
import { tripsOf, type StoredTrip } from './trips';

const wholeNumber = (value: unknown, lowest: number, highest: number) => {
  // A number sent as text, such as "3", is refused too, since isInteger converts nothing.
  if (Number.isInteger(value) && Number(value) >= lowest && Number(value) <= highest) {
    return Number(value);
  }
  throw new Refusal(422, `This must be a whole number from ${lowest} to ${highest}`);
};

const LONGEST_TEXT = 200;
const MOST_TAGS = 60;
const MOST_CHILDREN = 20;
const TEXTS = ['arrival_from', 'arrival_to', 'departure_from', 'departure_to'] as const;

const textIn = (value: unknown): string => {
  if (typeof value === 'string' && value.length <= LONGEST_TEXT) return value.trim();
  throw new Refusal(422, say('text_too_long', { count: LONGEST_TEXT }));
};

const tagsIn = (value: unknown): string[] => {
  const isList = Array.isArray(value) && value.length <= MOST_TAGS;
  if (isList && value.every((tag) => typeof tag === 'string')) return value;
  throw new Refusal(422, 'These are no focus tags');
};

const agesIn = (value: unknown): number[] => {
  if (!Array.isArray(value) || value.length > MOST_CHILDREN) {
    throw new Refusal(422, 'These are no ages of children');
  }
  return value.map((age) => wholeNumber(age, 0, 17));
};

/** What the traveller says about the trip as a whole. Nothing is planned anew for it. */
function factsIn(wish: Record<string, unknown>): Partial<Trip> {
  const facts: Partial<Trip> = {};
  const { name, no_of_adults, no_of_kids, children_ages, focus_tags } = wish;
  if (name !== undefined) {
    facts.name = textIn(name);
    // A name of spaces is empty once trimmed, and so it is refused. The other texts may be empty.
    if (!facts.name) throw new Refusal(422, 'A trip needs a name');
  }
  if (no_of_adults !== undefined) facts.no_of_adults = wholeNumber(no_of_adults, 1, 20);
  if (no_of_kids !== undefined) facts.no_of_kids = wholeNumber(no_of_kids, 0, MOST_CHILDREN);
  if (children_ages !== undefined) facts.children_ages = agesIn(children_ages);
  if (focus_tags !== undefined) facts.focus_tags = tagsIn(focus_tags);
  for (const field of TEXTS) if (wish[field] !== undefined) facts[field] = textIn(wish[field]);
  return facts;
}

/** Changes the basics of a user trip. Another season is asked about first. */
export function changeBasics(backend: Backend, trip: StoredTrip, body: Record<string, unknown>) {
  const trips = tripsOf(backend);
  const wish = (body.user_trip_preference ?? {}) as Record<string, unknown>;

  // The name goes into the content of the trip, the other facts into its record, hence the split.
  const { name, ...facts } = factsIn(wish);
  const { no_of_kids, children_ages = trip.record.children_ages } = facts;
  // Whoever stays at home takes their age out of the trip.
  if (no_of_kids !== undefined) facts.children_ages = children_ages?.slice(0, no_of_kids!);
  if (name || Object.keys(facts).length) {
    const content = name ? { ...trip.content, name } : trip.content;
    trip = trips.put({ ...trip, content, record: { ...trip.record, ...facts } });
  }

  const { from_date, to_date } = wish;
  if (from_date === undefined && to_date === undefined) return { trip };
  // One date alone is refused. Dates written as YYYY-MM-DD sort as text in the order of time, and
  // the same day twice passes.
  if (!isDate(from_date) || !isDate(to_date) || to_date < from_date) {
    throw new Refusal(422, 'These are no dates of a trip');
  }
  const { record, postPlan } = trip;
  // The answer to an earlier try may have been lost.
  const isDone = record.from_date === from_date && record.to_date === to_date;
  const before = postPlan?.asked;
  // A repeated request gets the answer of the first one, not a refusal because of the planning
  // that it has itself set off.
  if (isDone && body.replan && before?.from_date === from_date && before.to_date === to_date)
    return { trip, replan: { state: 'started', ...before } };
  if (isPolishing(postPlan, backend.now())) {
    if (isDone && !body.replan) return { trip };
    throw new Refusal(423, say('trip_busy'));
  }

  const latitude = Number(trips.days(trip.id)[0]?.routePoint.latitude ?? 0);
  // Month 0 stands for an unknown one and has no season.
  const seasonOf = (month: number) => (month ? seasonAt(month, latitude) : null);
  const month = Number(from_date.slice(5, 7));
  const asked = { season: seasonOf(month) ?? undefined, month, from_date, to_date };
  const plannedFor = seasonOf(trip.plannedFor ?? 0);
  // If the season of the plan is unknown, no date counts as being in another one, and nothing is
  // asked.
  const otherSeason = !!plannedFor && plannedFor !== asked.season;

  // Only a request with season_check is answered with the question. Sent again with replan or
  // keep_plan, it passes here.
  if (otherSeason && body.season_check && !body.replan && !body.keep_plan) {
    throw new Refusal(409, 'These dates are in another season', {
      code: 'replan_confirm',
      replan: { ...asked, from_season: plannedFor },
    });
  }
  const dated = setDates(backend, trip, from_date, to_date);
  if (!body.replan) return { trip: dated };
  return { trip: replan(backend, dated, asked), replan: { state: 'started', ...asked } };
}
