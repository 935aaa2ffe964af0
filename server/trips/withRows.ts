import type { DayItinerary, TripStop } from '../../src/records/trip';
import type { Database } from '../core/database';

/** A place of the traveller's own is known by an id that it keeps in every copy. */
function withOwnKey(stop: TripStop, { newId }: Database): TripStop {
  if (stop.stop_kind !== 'custom' || stop.stop_key) return stop;
  const id = newId();
  return { ...stop, id, custom_place_id: id, stop_key: `c:${id}` };
}

/** Each place in a day has a row id of its own, so that the same place can stand there twice. */
export function withRows<Day extends Pick<DayItinerary, 'destinations' | 'stay'>>(
  day: Day,
  database: Database,
) {
  const destinations = day.destinations?.map((stop) => ({
    ...withOwnKey(stop, database),
    trip_day_destination_id: database.newId(),
  }));
  const key = day.stay?.stop_key;
  const night = key ? destinations?.findLast(({ stop_key }) => stop_key === key) : null;
  const row = night && { trip_day_destination_id: night.trip_day_destination_id };
  return { ...day, destinations, stay: day.stay && { ...day.stay, ...row } };
}
