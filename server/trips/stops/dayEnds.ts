import type { DayItinerary, Place, TripStop } from '../../../src/records/trip';

/** What describes the place of a stop, without its row in the day. */
export function placeOf(stop: TripStop): Place {
  const { trip_day_destination_id: _row, booking: _booking, visit: _visit, ...place } = stop;
  return place;
}

/** The town itself, where a drive leads to it and not to a station. */
export const isDrivenTo = ({ types, visit }: TripStop): boolean =>
  !!visit?.way && Array.isArray(types) && types.includes('locality');

const isBed = ({ stop_kind, types }: TripStop) =>
  stop_kind === 'custom' || (Array.isArray(types) && types.includes('lodging'));

/** Nobody sleeps at a restaurant or a sight that has joined the day. */
const isSleptAt = ({ icon_key }: TripStop) => icon_key !== 'restaurant' && icon_key !== 'ticket';

/** The same bed for a night on which nobody holds it. Of a hotel that nobody has found, papers still tell. */
export const unbooked = (stay: DayItinerary['stay']) =>
  stay && {
    ...stay,
    source: stay.located === false ? 'document' : 'suggested',
    confirmation_number: null,
  };

/** The position of the night's stay among the stops, or -1. */
export function nightIndex({ destinations, location_for_sleep: bed }: DayItinerary): number {
  const key = bed && typeof bed === 'object' ? bed.stop_key : null;
  return key ? (destinations ?? []).findLastIndex((stop) => stop.stop_key === key) : -1;
}

/** An own place in which the traveller only sleeps. A visited one may be the last of its day, too. */
export function ownBed(day: DayItinerary): TripStop | null {
  const stop = day.destinations?.[nightIndex(day)];
  const isOwn = stop?.stop_kind === 'custom' && !stop.visit;
  return isOwn && day.stay?.stop_key === stop.stop_key ? stop : null;
}

/** Whether the night before was spent on a plane: nothing can begin before the planned hours. */
export const landsFirst = ({ location_to_start: start, destinations }: DayItinerary): boolean =>
  !!start?.is_airport && !isIn(destinations, start);

const isIn = (stops: DayItinerary['destinations'], place: Place) =>
  !!stops?.some(({ stop_key }) => stop_key === place.stop_key);

/** The day, when its night is spent at this stop. */
export function sleepingAt(day: DayItinerary, stop: TripStop | undefined): DayItinerary {
  const bed = stop && !stop.is_airport ? stop : null;
  if (day.overnight_aboard || day.stay?.located === false) return day;
  const isSame = !!bed && day.stay?.trip_day_destination_id === bed.trip_day_destination_id;
  const stay = bed &&
    isBed(bed) && {
      kind: bed.stop_kind === 'custom' ? 'pinned' : 'hotel',
      name: bed.name,
      located: true,
      source: 'traveler',
      place_key: bed.stop_key,
      stop_key: bed.stop_key,
      trip_day_destination_id: bed.trip_day_destination_id,
    };
  return {
    ...day,
    location_for_sleep: bed && { ...placeOf(bed), sleep_marked: true },
    stay: isSame && day.stay?.stop_key === bed.stop_key ? day.stay : stay || null,
  };
}

/** Where the night is spent with other stops: a bed is left only for a new one at the end of the day. */
export function nightStopOf(
  { stay, destinations }: DayItinerary,
  stops: TripStop[],
): TripStop | undefined {
  const inRow = (list: TripStop[], row: unknown) =>
    list.find(({ trip_day_destination_id: one }) => one === row);
  const bed = stay && inRow(stops, stay.trip_day_destination_id);
  const last = stops.findLast(isSleptAt);
  const isNew = !!last && !inRow(destinations ?? [], last.trip_day_destination_id);
  return bed && !(isNew && isBed(last)) ? bed : last;
}

/**
 * The day with other stops: it starts at the first and ends at the last of them, unless one comes
 * from elsewhere or leaves from an airport.
 */
export function withStops(day: DayItinerary, stops: TripStop[]): DayItinerary {
  const { destinations: before, location_to_start: start, location_for_sleep: end } = day;
  // Tonight's bed may be that of this morning.
  const startsAtFirst = nightIndex(day) !== 0 && start?.stop_key === before?.[0]?.stop_key;
  const leaves = !!end && typeof end === 'object' && !!end.transit_hub_type && !isIn(before, end);
  const first = stops[0] ? placeOf(stops[0]) : null;
  const changed = {
    ...day,
    destinations: stops,
    location_to_start: start && !startsAtFirst ? start : first,
  };
  return leaves ? changed : sleepingAt(changed, nightStopOf(day, stops));
}
