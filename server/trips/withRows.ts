import type { DayItinerary, TripStop } from '../../src/records/trip';
import type { Database } from '../core/database';
import type { DayContent } from '../planner/days/plan.types';
import { inRows } from './day/dayEntries';

/** A place of the traveller's own is known by an id that it keeps in every copy. */
function withOwnKey(stop: TripStop, { newId }: Database): TripStop {
  if (stop.stop_kind !== 'custom' || stop.stop_key) return stop;
  const id = newId();
  return { ...stop, id, custom_place_id: id, stop_key: `c:${id}` };
}

/**
 * Each place in a day has a row id of its own, so that the same place can stand there twice. `indexOf`
 * finds a stop of the content among the destinations.
 */
export function withRows<Day extends Pick<DayItinerary, 'destinations' | 'stay'>, Stop>(
  day: Day,
  content: DayContent<Stop>,
  indexOf: (stop: Stop) => number,
  database: Database,
) {
  const destinations = day.destinations?.map((stop) => ({
    ...withOwnKey(stop, database),
    trip_day_destination_id: database.newId(),
  }));
  const key = day.stay?.stop_key;
  const night = key ? destinations?.findLast(({ stop_key }) => stop_key === key) : null;
  const row = night && { trip_day_destination_id: night.trip_day_destination_id };
  return {
    record: { ...day, destinations, stay: day.stay && { ...day.stay, ...row } },
    content: inRows(content, (stop) => destinations?.[indexOf(stop)]?.trip_day_destination_id ?? 0),
  };
}
