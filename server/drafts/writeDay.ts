import type { DayItinerary, RoutePoint, TripStop } from '../../src/records/trip';
import { dayName, daySummary } from '../planner/days/dayTexts';
import { firstOpening } from '../planner/guide/openHours';
import { iconOf } from '../planner/guide/placeRecord';
import { cityOf } from '../planner/guide/places';
import { english, tripWords, type TripWords } from '../planner/words/tripWords';
import { readEntries, textOf, withVisits, type DayEntry } from '../trips/hours/dayEntries';
import { nightIndex, placeOf, sleepingAt } from '../trips/stops/dayEnds';
import type { StoredDay, StoredTrip } from '../trips/trips';
import {
  dayPlaceOf,
  entryHtml,
  frameIn,
  knownPlace,
  spotOf,
  stayOf,
  timeInOrder,
} from '../trips/hours/stopEntries';
import { rowOf, stopsOf } from './draftDays';

/** In which language days are written, and for which month where they have no date. */
export interface Telling {
  words: TripWords;
  month: number;
}

export const tellingOf = ({ request, record }: StoredTrip): Telling => ({
  words: tripWords(request.locale),
  month: Number(record.planned_month ?? record.from_date?.slice(5, 7)) || 6,
});

const isHub = ({ is_airport, is_train_station }: TripStop) => !!is_airport || !!is_train_station;

/** What the day is called after its stops have changed. */
function titleOf(record: DayItinerary, entries: DayEntry[], { words, month }: Telling) {
  const say = (key: 'at_sea' | 'free_time', place = '') => ({
    name: words.say(key, { place: words.place(place) }),
    en_name: english.say(key, { place }),
    summary: null,
    en_description: null,
  });
  if (record.at_sea) return say('at_sea');
  const visits = entries.flatMap(({ stop }) => stop ?? []);
  const town = record.trip_region?.split(', ')[0] ?? '';
  if (!visits.length) return say('free_time', town);
  const city = visits
    .map(({ id, stop_kind }) => (stop_kind ? null : cityOf(Number(id))))
    .find(Boolean);
  if (!city) {
    const text = words.list(visits.map(({ name }) => name ?? ''));
    const summary = words.say('sentence', { text });
    return { name: record.name, en_name: record.en_name, summary, en_description: summary };
  }
  const stay = stayOf(city, frameIn(record.date, month), entries);
  const texts = { summary: daySummary(stay, words), en_description: daySummary(stay, english) };
  // The way to another town names its day, whatever is seen on it.
  if (record.destinations?.some(isHub)) return texts;
  const name = dayName(stay, new Set());
  return { ...texts, name: name(words), en_name: name(english) };
}

/** Where the day stands on the road of the whole trip. */
function pointOf(record: DayItinerary, entries: DayEntry[], before: RoutePoint): RoutePoint {
  const { day_itinerary_id, leg_transportation_mode } = before;
  const stops = entries.flatMap(({ stop }) => (stop && spotOf(stop) ? [stop] : []));
  const same = stops.some(({ stop_key }) => stop_key === before.stop_key);
  if (same) return before;
  const bed = record.location_for_sleep;
  const main = stops[0] ? placeOf(stops[0]) : bed && typeof bed === 'object' ? bed : null;
  const found = stops[0] && knownPlace(stops[0]);
  return {
    ...(main ?? before),
    icon_name: found ? iconOf(found) : stops[0] ? 'poi' : 'bed',
    day_itinerary_id,
    leg_transportation_mode,
    is_at_sea: record.at_sea ?? false,
  };
}

/** The day with these entries, in their order; beds and stations stand where they stood. */
export function writeDay(
  day: StoredDay,
  stops: TripStop[],
  entries: DayEntry[],
  telling: Telling,
): StoredDay {
  const { record, routePoint } = day;
  const frame = frameIn(record.date, telling.month);
  const destinations = withVisits(stops, entries).map((stop) => {
    const found = knownPlace(stop);
    return found ? { ...stop, first_opening_time: firstOpening(found.place, frame) } : stop;
  });
  const before = stopsOf(day);
  const bed = before[nightIndex(record)];
  const isBedGone = bed && !stops.some((stop) => rowOf(stop) === rowOf(bed));
  const startsAtFirst = before[0] && record.location_to_start?.stop_key === before[0].stop_key;
  const changed: DayItinerary = {
    ...record,
    destinations,
    ...(startsAtFirst && { location_to_start: destinations[0] ? placeOf(destinations[0]) : null }),
    details: textOf(entries),
    description_status: 'ready',
  };
  const ashore = isBedGone ? sleepingAt(changed, destinations.at(-1)) : changed;
  const slept = record.at_sea
    ? { ...ashore, location_to_start: null, location_for_sleep: null, stay: null }
    : ashore;
  const written = {
    ...slept,
    ...titleOf(slept, entries, telling),
    stops_count: destinations.length - (nightIndex(slept) >= 0 ? 1 : 0),
  };
  return { ...day, record: written, routePoint: pointOf(written, entries, routePoint) };
}

/** What a day's text says, with a line for each stop that it doesn't tell of. */
export function entriesOf(day: StoredDay): DayEntry[] {
  const stops = stopsOf(day).filter((stop) => dayPlaceOf(stop));
  const entries = readEntries(day.record.details ?? '', stops);
  for (const [index, stop] of stops.entries()) {
    if (entries.some((entry) => entry.stop === stop)) continue;
    const before = entries.findLastIndex((entry) => entry.stop && entry.stop === stops[index - 1]);
    const entry = { html: entryHtml(stop), stop, from: null, to: null };
    entries.splice(before < 0 ? entries.length : before + 1, 0, entry);
  }
  return entries;
}

/** The day with these stops in exactly this order, whatever their hours are. */
export function withStopsInOrder(day: StoredDay, stops: TripStop[], telling: Telling): StoredDay {
  const rows = stops.map(rowOf);
  const left = entriesOf(day).filter(({ stop }) => !stop || rows.includes(rowOf(stop)));
  const frame = frameIn(day.record.date, telling.month);
  const entries = day.record.at_sea ? [] : timeInOrder(stops, left, frame);
  return writeDay(day, stops, entries, telling);
}
