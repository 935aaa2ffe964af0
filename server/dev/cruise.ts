/*
 * Rewrites the days of an existing trip as those of a cruise. For a port day it has the desk plan
 * a separate trip ashore, takes over that trip's first day and removes the trip again; a day at
 * sea gets an empty record. The days keep their own ids and positions throughout, and both kinds
 * lose hotel and flights through `aboard`.
 */
import type { DayItinerary, Place } from '../../src/records/trip';
import type { Backend } from '../core/backend';
import { addDays } from '../planner/guide/calendar';
import type { PlanRequest } from '../planner/reading/wish.types';
import { say } from '../planner/words/said';
import { deskOf } from '../trips/tripDesk';
import { tripsOf, type StoredDay } from '../trips/trips';

interface Pier {
  name: string;
  latitude: number;
  longitude: number;
}

/** A day on which the ship calls at a port, or sails. */
export type ShipDay =
  | { pier: Pier; /** What to plan ashore, with the hours for it. */ wish: string }
  | { at_sea: true };

/**
 * A pier isn't in the guide and has no id, so its `stop_key` is made from its name; piers in one
 * cruise need different names to be told apart by it.
 */
const pierPlace = (pier: Pier): Place => ({
  ...pier,
  id: null,
  stop_key: `pier:${pier.name}`,
  is_ferry_terminal: true,
  transit_hub_type: 'ferry_terminal',
  types: ['ferry_terminal'],
});

/** Whoever sleeps aboard has no hotel and no flight. */
const aboard: Partial<DayItinerary> = {
  location_for_sleep: null,
  stay: null,
  needs_arrival_flight: false,
  needs_departure_flight: false,
};

/**
 * Builds the record anew instead of spreading the old one, so that nothing planned for the day,
 * such as its stops, stays in it.
 */
function atSea({ id, record }: StoredDay): DayItinerary {
  const { day_index, day_number, date } = record;
  return {
    id,
    day_index,
    day_number,
    date,
    destinations: [],
    stops_count: 0,
    ...aboard,
    location_to_start: null,
    at_sea: true,
    transportation_mode: 'boat',
    transportation_mode_icon: '⛴️',
    editable: true,
  };
}

/** Makes a cruise of a trip: each day goes ashore and comes back in time, or stays at sea. */
export function setSail(
  backend: Backend,
  tripId: number,
  request: PlanRequest,
  from: string,
  ship: ShipDay[],
): void {
  const [desk, trips] = [deskOf(backend), tripsOf(backend)];
  for (const [at, day] of trips.days(tripId).entries()) {
    // Days and ship are matched by position, so `ship` needs an entry for each day of the trip.
    const call = ship[at];
    // The last entry is the day of leaving the ship: of four, those at 0, 1 and 2 stay aboard
    // overnight and the one at 3 doesn't.
    const overnight_aboard = at < ship.length - 1;
    if ('at_sea' in call) {
      const record = { ...atSea(day), overnight_aboard };
      trips.putDay({
        ...day,
        record,
        content: { name: say('at_sea'), summary: null, entries: [] },
      });
      continue;
    }
    const date = addDays(from, at);
    // The same date stands at both ends, which asks for a trip of a single day; the wish follows
    // with its hours.
    const ashore = desk.start({ ...request, query: `${date} to ${date}: ${call.wish}` }, null);
    const [planned] = trips.days(ashore.id);
    // The day has been read by now, so the helper trip can go before the traveller's list would
    // show it as one more.
    trips.remove(ashore.id);
    // These three replace the helper trip's values in the record below, where later entries win:
    // first the plan ashore, then the day's own place in the cruise, then what holds for everybody
    // aboard.
    const { id, day_index, day_number } = day.record;
    const record: DayItinerary = {
      ...planned.record,
      id,
      day_index,
      day_number,
      ...aboard,
      location_to_start: pierPlace(call.pier),
      overnight_aboard,
    };
    const pier = { ...pierPlace(call.pier), icon_name: 'water', leg_transportation_mode: 'boat' };
    // Tied to the cruise's own day, since the day that was planned ashore is gone.
    const routePoint = { ...pier, day_itinerary_id: id };
    trips.putDay({ ...day, record, routePoint, content: planned.content });
  }
}
