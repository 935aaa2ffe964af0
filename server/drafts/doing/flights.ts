import type { StoredDay } from '../../trips/trips';
import { stopsOf } from '../draftDays';
import type { Outcome, Work } from '../plan';

/** Flights aren't ours to change. */
export function whyFlights({ plan, words }: Work): Outcome {
  const isBooked = ({ record }: StoredDay) =>
    !!record.arrival_flight_status?.departure || !!record.departure_flight_status?.departure;
  if (plan.days.some(isBooked)) return { refused: words.say('flight_booked', {}) };
  const flies = plan.days.some((day) => stopsOf(day).some(({ is_airport }) => is_airport));
  return { refused: words.say(flies ? 'flight_needed' : 'no_flight', {}) };
}
