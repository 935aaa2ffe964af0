import type { DayItinerary, Place, TripStop } from '@/records/trip';

import { isTonightStop, rowIdsOf, stayOf, tonightIndexOf } from '../facts/dayStay';
import { placeOfStop } from '../facts/dayStops';
import { isLodging } from '../facts/sleepPlace';
import { isOwnPlace, stopKeyOf } from '../facts/stopKey';

/** Where a day starts and where it ends, and how both follow its stops. */

export const stopsOf = (day: DayItinerary): TripStop[] => day.destinations ?? [];

export const stopIndexOfRow = (day: DayItinerary, row: number | null | undefined): number =>
  row == null ? -1 : stopsOf(day).findIndex((stop) => rowIdsOf(stop).includes(Number(row)));

const placeKeyOf = (place: DayItinerary['location_for_sleep']): string | null =>
  typeof place === 'string' ? null : stopKeyOf(place);

export function startStopIndex(day: DayItinerary): number {
  const stops = stopsOf(day);
  const marked = stops.findIndex(({ start }) => start === true);
  const key = placeKeyOf(day.location_to_start);
  return marked >= 0 || !key ? marked : stops.findIndex((stop) => stopKeyOf(stop) === key);
}

export function sleepStopIndex(day: DayItinerary): number {
  const stops = stopsOf(day);
  const marked = stops.findIndex(({ sleep }) => sleep === true);
  const key = placeKeyOf(day.location_for_sleep);
  return marked >= 0 || !key ? marked : stops.findLastIndex((stop) => stopKeyOf(stop) === key);
}

const isBed = (stop: TripStop): boolean => isOwnPlace(stop) || isLodging(stop);

/** What the day's page tells of the night, for a stop that has become its stay. */
function stayAt(stop: TripStop | null): DayItinerary['stay'] {
  if (!stop || !isBed(stop)) return null;
  const key = stopKeyOf(stop);
  return {
    kind: isOwnPlace(stop) ? 'pinned' : 'hotel',
    name: stop.name,
    located: true,
    source: 'traveler',
    place_key: key,
    stop_key: key,
    trip_day_destination_id: rowIdsOf(stop).at(-1) ?? null,
  };
}

/** The night is spent at this stop. Older records have no `stay`, and get none. */
export const nightAt = (
  day: DayItinerary,
  stop: TripStop | null,
  sleep_marked: boolean | undefined = true,
): Partial<DayItinerary> => ({
  location_for_sleep: stop && { ...placeOfStop(stop), sleep_marked },
  ...(day.stay !== undefined && { stay: stayAt(stop) }),
});

/** Whether a day comes from a place, or goes there, that is none of its stops. */
const isElsewhere = (day: DayItinerary, place: Place): boolean =>
  !!stopKeyOf(place) && !stopsOf(day).some((stop) => stopKeyOf(stop) === stopKeyOf(place));

/** The day with the same stops in another order. One that begins at the first begins at the new first. */
export function withStopsInOrder(day: DayItinerary, stops: TripStop[]): DayItinerary {
  if (startStopIndex(day) !== 0) return { ...day, destinations: stops };
  const [first] = stops;
  return {
    ...day,
    destinations: stops.map((stop) =>
      typeof stop.start === 'boolean' ? { ...stop, start: stop === first } : stop,
    ),
    location_to_start: placeOfStop(first),
  };
}

/** Nobody sleeps at a restaurant or a sight that has joined the day. */
const isSleptAt = ({ icon_key }: TripStop) => icon_key !== 'restaurant' && icon_key !== 'ticket';

/** Where the night is spent with other stops: a bed is left only for a new one at the end of the day. */
function nightStopOf(day: DayItinerary, stops: TripStop[]): TripStop | undefined {
  const bed = stops[tonightIndexOf(day, stops)];
  const last = stops.findLast(isSleptAt);
  const isNew = !!last && !stopsOf(day).some((stop) => stopKeyOf(stop) === stopKeyOf(last));
  return bed && !(isNew && isBed(last)) ? bed : last;
}

/**
 * The day with other stops: it starts at the first and ends at the last of them, unless one comes
 * from elsewhere or leaves from an airport.
 */
export function followFirstAndLast(day: DayItinerary, stops: TripStop[]): DayItinerary {
  const [first, last] = [stops[0], nightStopOf(day, stops)];
  const isMarked = stops.some(
    ({ start, sleep }) => typeof start === 'boolean' || typeof sleep === 'boolean',
  );
  const bed = last && !last.is_airport ? last : null;
  // A hotel of which only the name is known is no stop, and stays what it is.
  const staysApart = stayOf(day)?.located === false;
  const { location_to_start: start, location_for_sleep: end } = day;
  const isLeaving =
    !!end && typeof end === 'object' && !!end.transit_hub_type && isElsewhere(day, end);
  // Where the night's stay is all there is, one has woken up there.
  const startsAtFirst =
    sleepStopIndex(day) !== 0 && stopKeyOf(start) === stopKeyOf(stopsOf(day)[0]);
  const isSameNight = !!bed && isTonightStop(day, bed, stops.indexOf(bed), stops);
  return {
    ...day,
    destinations: isMarked
      ? stops.map((stop) => ({ ...stop, start: stop === first, sleep: stop === last }))
      : stops,
    location_to_start: start && !startsAtFirst ? start : first ? placeOfStop(first) : null,
    ...(!day.overnight_aboard && !staysApart && !isLeaving && nightAt(day, bed)),
    ...(isSameNight && { stay: day.stay }),
  };
}

/** The morning after a night that is spent elsewhere now, if it began in the bed of before. */
export function morningAfter(
  days: readonly DayItinerary[],
  before: DayItinerary,
  after: DayItinerary,
): DayItinerary | null {
  const { day_index: index } = before;
  const { location_for_sleep: bed } = after;
  const former = placeKeyOf(before.location_for_sleep);
  const isFormer = (place: DayItinerary['location_for_sleep']) =>
    !!former && placeKeyOf(place) === former;
  const morning = days.find(({ day_index }) => index != null && day_index === index + 1);
  if (!isFormer(morning?.location_to_start) || !bed || typeof bed === 'string' || isFormer(bed))
    return null;
  // Whoever takes a hotel out of one of its nights most likely still sleeps there.
  const isKept = days.some((one) => one.id !== before.id && isFormer(one.location_for_sleep));
  if (isKept && !isBed(bed)) return null;
  const { route_segments: _way, ...rest } = morning!;
  return { ...rest, location_to_start: bed };
}
