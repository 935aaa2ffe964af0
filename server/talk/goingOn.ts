import type { Call } from '../core/backend';
import { dateAt } from '../core/dates';
import { addDays, daysFromTo } from '../planner/guide/calendar';
import type { TripWords } from '../planner/words/tripWords';
import { tripsOf, type StoredTrip } from '../trips/trips';
import { type DayReference, daySummary } from './daySummary';
import { tripOption, tripsOfCaller } from './findTrips';

interface Asked {
  reference: DayReference;
  /** Of the phone. */
  timeZone: string;
  tripId: number;
}

function dateIn(timeZone: string, time: number): string {
  try {
    return new Date(time).toLocaleDateString('sv-SE', { timeZone });
  } catch {
    return dateAt(time);
  }
}

export function dateOf({ reference, timeZone }: Omit<Asked, 'tripId'>, now: number): string {
  const today = dateIn(timeZone, now);
  return reference === 'tomorrow' ? addDays(today, 1) : today;
}

/** The trips that are under way on a date. */
export const tripsOn = (trips: StoredTrip[], date: string): StoredTrip[] =>
  trips.filter(
    ({ record: { from_date, to_date } }) =>
      from_date && from_date <= date && date <= (to_date ?? from_date),
  );

/** Tells where the caller's trip leads on a day. Of several trips they have to choose one. */
export function whereWeGo(call: Call, asked: Asked, words: TripWords) {
  const backend = call.get('backend');
  const date = dateOf(asked, backend.now());
  const under = tripsOn(tripsOfCaller(call), date);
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
