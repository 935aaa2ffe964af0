import type { Call } from '../core/backend';
import { dateAt, dateIn } from '../core/dates';
import { addDays, daysFromTo } from '../planner/guide/calendar';
import type { TripWords } from '../planner/words/tripWords';
import { tripsOf, zoneOf, type StoredTrip } from '../trips/trips';
import { type DayReference, daySummary } from './daySummary';
import { tripOption, tripsOfCaller } from './findTrips';

interface Asked {
  reference: DayReference;
  /** Of the phone. */
  timeZone: string;
  tripId: number;
}

/** The trips that are under way on a date. */
export const tripsOn = <T extends StoredTrip>(trips: T[], date: string): T[] =>
  trips.filter(
    ({ record: { from_date, to_date } }) =>
      from_date && from_date <= date && date <= (to_date ?? from_date),
  );

/** The dates of a trip that it is now by the clocks of its places. */
function datesNow(call: Call, trip: StoredTrip): string[] {
  const backend = call.get('backend');
  const now = backend.now();
  const around = [-1, 0, 1].map((ahead) => addDays(dateAt(now), ahead));
  return around.filter((date) => {
    if (!tripsOn([trip], date).length) return false;
    const day = tripsOf(backend).days(trip.id)[daysFromTo(trip.record.from_date!, date)];
    const zone = zoneOf(trip, day);
    return !!zone && dateIn(zone, now) === date;
  });
}

/**
 * Today where the first of these trips is that is under way, and without one on the phone. While a trip
 * crosses time zones two of its days may have today's date: then the phone knows which.
 */
export function todayOn(call: Call, trips: StoredTrip[], onPhone: string): string {
  const dates = trips.map((trip) => datesNow(call, trip)).find(({ length }) => length) ?? [];
  return dates.includes(onPhone) ? onPhone : (dates[0] ?? onPhone);
}

/** Tells where the caller's trip leads on a day. Of several trips they have to choose one. */
export function whereWeGo(call: Call, asked: Asked, words: TripWords) {
  const backend = call.get('backend');
  const own = tripsOfCaller(call);
  const open = own.filter(({ id }) => id === asked.tripId);
  const today = todayOn(call, [...open, ...own], dateIn(asked.timeZone, backend.now()));
  const date = asked.reference === 'tomorrow' ? addDays(today, 1) : today;
  const under = tripsOn(own, date);
  const chosen = under.find(({ id }) => id === asked.tripId);
  const [trip] = chosen ? [chosen] : under;
  // Which days are counted from 0 doesn't matter: they stand in their order.
  const day = trip && tripsOf(backend).days(trip.id)[daysFromTo(trip.record.from_date!, date)];
  if (!day) return { error: words.say(`going_nowhere_${asked.reference}`, {}) };
  return {
    summary: daySummary(backend, day, asked.reference, words),
    ...(!chosen && under.length > 1 && { trips: under.map(tripOption), trips_count: under.length }),
  };
}
