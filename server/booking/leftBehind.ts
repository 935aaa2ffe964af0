import { Hono } from 'hono';
import type { DateFitAlert } from '../../src/records/timingAlert';
import type { UserTrip } from '../../src/records/trip';
import { adding } from '../core/adding';
import type { Backend, ServerEnv } from '../core/backend';
import { wordsFor } from '../core/caller';
import { addDays, daysFromTo } from '../planner/guide/calendar';
import { kilometres, type Position } from '../planner/guide/distance';
import { placeById } from '../planner/guide/places';
import { spotOf as placeSpot } from '../trips/day/stopEntries';
import { type StoredDay, type StoredTrip, todayOn, tripsOf } from '../trips/trips';
import { SAME_TOWN_KM } from './bookedNights';
import { bookingsOf } from './bookings';
import { datesOf, isUnderWayOn, paidWays, serves } from './flownWays';
import { hasBegun, hasLeft } from './hasBegun';
import { spotOf, usesWay } from './tripFlights';

/** Something paid for that is still to come. */
interface Paid {
  name: string;
  paidAt: string;
  from: string;
  to: string;
  isFor: (spot: Position) => boolean;
  /** Whether a trip with these days makes use of it. */
  isUsed: (days: StoredDay[]) => boolean;
  /** Whether a trip that makes no use of it is under way then, and elsewhere. */
  isMissed: (days: StoredDay[]) => boolean;
}

/** Where a day ends: what is done on it may lie far out of town. */
function nightSpotOf(day: StoredDay): Position {
  const bed = day.record.location_for_sleep;
  return (typeof bed === 'object' && placeSpot(bed)) || spotOf(day);
}

function paidAhead(backend: Backend, owner: number): Paid[] {
  const hotels = bookingsOf(backend).ofUser(owner, 'hotel');
  const stays = hotels.flatMap((booking): Paid[] => {
    const { name, checkin, checkout } = booking.hotel_summary;
    const hotel = placeById(booking.hotelId)?.place;
    if (booking.status !== 'booked' || !hotel || hasBegun(booking, backend.now())) return [];
    const isFor = (spot: Position) => kilometres(spot, hotel) < SAME_TOWN_KM;
    const nightsOf = (days: StoredDay[]) =>
      days
        // Nobody sleeps there after the last day, unless it is the only one.
        .slice(0, Math.max(1, days.length - 1))
        .filter(({ record }) => checkin <= record.date! && record.date! < checkout);
    const isNight = (day: StoredDay) => isFor(nightSpotOf(day));
    const isUsed = (days: StoredDay[]) =>
      nightsOf(days).filter(isNight).length === daysFromTo(checkin, checkout);
    const isMissed = (days: StoredDay[]) =>
      nightsOf(days).some((day) => day.record.stay && !isNight(day));
    const paidAt = booking.created_at;
    return [{ name, paidAt, from: checkin, to: checkout, isFor, isUsed, isMissed }];
  });
  const flights = paidWays(backend, owner)
    .filter(({ departure }) => !hasLeft(departure, backend.now()))
    .map((way): Paid => {
      const [from, to] = datesOf(way);
      const name = `${way.departure.iataCode} → ${way.arrival.iataCode}`;
      const isFor = (spot: Position) => serves(way.departure, spot) || serves(way.arrival, spot);
      const isUsed = (days: StoredDay[]) => usesWay(days, way);
      const isMissed = (days: StoredDay[]) =>
        days.some(({ record }) => isUnderWayOn(record.date, way));
      return { name, paidAt: way.paidAt, from, to, isFor, isUsed, isMissed };
    });
  return [...stays, ...flights];
}

/** When the trip began as something was paid for. */
const startAt = ({ formerStarts = [], record }: StoredTrip, paidAt: string) =>
  formerStarts.find(({ until }) => paidAt < until)?.date ?? record.from_date!;

/** Whether it was paid for a trip as that was then: many arrive the evening before, or leave the day after. */
function isMeantFor({ paidAt, from, to, isFor }: Paid, trip: StoredTrip, days: StoredDay[]) {
  const start = startAt(trip, paidAt);
  const isNear = from <= addDays(start, days.length) && to >= addDays(start, -1);
  return isNear && days.some((day) => isFor(spotOf(day)));
}

/**
 * What is paid for where a trip goes, and of no use to any of the traveller's trips: one was moved, or
 * is in another of its towns by then.
 */
function leftBehind(backend: Backend, asked: StoredTrip): Paid[] {
  const isAhead = (trip: StoredTrip) =>
    !!trip.record.to_date && trip.record.to_date >= todayOn(trip, backend.now());
  const paid = isAhead(asked) ? paidAhead(backend, asked.owner!) : [];
  if (!paid.length) return [];
  const trips = tripsOf(backend);
  const plans = trips
    .ofOwner(asked.owner!, 'user_trip')
    .filter(isAhead)
    .map((trip) => ({ trip, days: trips.days(trip.id) }))
    .filter(({ days }) => days.length);
  return paid.filter((one) => {
    const meant = plans.filter(({ trip, days }) => isMeantFor(one, trip, days));
    const isAmiss = ({ trip, days }: (typeof plans)[number]) =>
      startAt(trip, one.paidAt) !== trip.record.from_date || one.isMissed(days);
    const isThis = meant.some(({ trip }) => trip.id === asked.id);
    return isThis && meant.every(isAmiss) && !plans.some(({ days }) => one.isUsed(days));
  });
}

/** Stands before the trips' own routes. */
export const leftBehindRoutes = new Hono<ServerEnv>().use(
  '/users/:userId/user_trip_preferences/:preferenceId{\\d+}',
  adding<UserTrip>((call, answer) => {
    const backend = call.get('backend');
    const trip = tripsOf(backend).get(answer.id);
    const missed = trip && answer.state === 'planned' ? leftBehind(backend, trip) : [];
    if (!missed.length) return answer;
    const { say, list } = wordsFor(call);
    const days = tripsOf(backend).days(answer.id);
    const dayOf = ({ from }: Paid) => days.find(({ record }) => record.date === from) ?? days[0];
    // One for all of a day: its row has room for no more.
    const alerts = days.flatMap((day): DateFitAlert[] => {
      const names = missed.filter((one) => dayOf(one) === day).map(({ name }) => name);
      const reason = say('plan_misses_bookings', { names: list(names) });
      const { day_index } = day.record;
      return names.length ? [{ day: day_index, kind: 'booking', severity: 'blocker', reason }] : [];
    });
    return { ...answer, date_fit_alerts: alerts };
  }),
);
