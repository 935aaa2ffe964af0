import type { Backend } from '../core/backend';
import { Refusal } from '../core/refusal';
import { isDate } from './dates';
import { isPolishing } from './postPlanRun';
import { seasonAt } from './season';
import { deskOf } from './tripDesk';
import { tripsOf, type StoredTrip } from './trips';

const wholeNumber = (value: unknown, lowest: number, highest: number) => {
  if (Number.isInteger(value) && Number(value) >= lowest && Number(value) <= highest) {
    return Number(value);
  }
  throw new Refusal(422, `This must be a whole number from ${lowest} to ${highest}`);
};

/** Changes the travellers or the dates of a user trip. Another season is asked about first. */
export function changeBasics(backend: Backend, trip: StoredTrip, body: Record<string, unknown>) {
  const trips = tripsOf(backend);
  const desk = deskOf(backend);
  const wish = (body.user_trip_preference ?? {}) as Record<string, unknown>;

  const { no_of_adults, no_of_kids } = wish;
  if (no_of_adults !== undefined || no_of_kids !== undefined) {
    trip = trips.put({
      ...trip,
      record: {
        ...trip.record,
        ...(no_of_adults !== undefined && { no_of_adults: wholeNumber(no_of_adults, 1, 20) }),
        ...(no_of_kids !== undefined && { no_of_kids: wholeNumber(no_of_kids, 0, 20) }),
      },
    });
  }

  const { from_date, to_date } = wish;
  if (from_date === undefined && to_date === undefined) return { trip };
  if (!isDate(from_date) || !isDate(to_date) || to_date < from_date) {
    throw new Refusal(422, 'These are no dates of a trip');
  }
  if (isPolishing(trip.postPlan, backend.now())) {
    throw new Refusal(423, 'The plan is being checked. Try again in a moment.');
  }

  const latitude = Number(trips.days(trip.id)[0]?.routePoint.latitude ?? 0);
  const seasonOf = (month: number) => (month ? seasonAt(month, latitude) : null);
  const month = Number(from_date.slice(5, 7));
  const asked = { season: seasonOf(month) ?? undefined, month, from_date, to_date };
  const plannedFor = seasonOf(trip.plannedFor ?? 0);
  const otherSeason = !!plannedFor && plannedFor !== asked.season;

  if (otherSeason && body.season_check && !body.replan && !body.keep_plan) {
    throw new Refusal(409, 'These dates are in another season', {
      code: 'replan_confirm',
      replan: { ...asked, from_season: plannedFor },
    });
  }
  const dated = desk.setDates(trip, from_date, to_date);
  if (!body.replan) return { trip: dated };
  return { trip: desk.replan(dated, asked), replan: { state: 'started', ...asked } };
}
