import type { DayItinerary, TripStop } from '../../src/records/trip';
import { nightIndex } from '../trips/stops/dayEnds';
import type { StoredDay } from '../trips/trips';

export const stopsOf = ({ record }: StoredDay): TripStop[] => record.destinations ?? [];

/** What belongs to a place in the trip and not to what is done on the day. */
export const slotOf = (day: DayItinerary): Partial<DayItinerary> => ({
  day_index: day.day_index,
  day_number: day.day_number,
  date: day.date,
  free_from: day.free_from,
  needs_arrival_flight: day.needs_arrival_flight,
  needs_departure_flight: day.needs_departure_flight,
  arrival_flight_no: day.arrival_flight_no,
  departure_flight_no: day.departure_flight_no,
  arrival_flight_status: day.arrival_flight_status,
  departure_flight_status: day.departure_flight_status,
});

/** The day in the place that another has in the trip. */
export const atPlaceOf = (day: StoredDay, { record, content }: StoredDay): StoredDay => ({
  ...day,
  record: { ...day.record, ...slotOf(record) },
  content: { ...day.content, begins: content.begins, ends: content.ends },
});

const bedOf = (day: StoredDay) => stopsOf(day)[nightIndex(day.record)];

/** What is done on `day` at the place of `there` in the trip: where one sleeps stays as it is. */
export function putAt(day: StoredDay, there: StoredDay): StoredDay {
  const [bed, newBed] = [bedOf(day), bedOf(there)];
  const visits = stopsOf(day).filter((stop) => stop !== bed);
  const { location_to_start, location_for_sleep, stay } = there.record;
  const placed = atPlaceOf(day, there);
  const destinations = newBed ? [...visits, newBed] : visits;
  return {
    ...placed,
    // Who sleeps in on Tuesday does so whatever is done then.
    content: { ...placed.content, asked: there.content.asked },
    record: { ...placed.record, location_to_start, location_for_sleep, stay, destinations },
  };
}

/** Whether the same is done on a day as before. */
export const isSameDay = (before: StoredDay, after: StoredDay): boolean =>
  before.id === after.id &&
  before.record.at_sea === after.record.at_sea &&
  JSON.stringify(before.content.entries) === JSON.stringify(after.content.entries);
