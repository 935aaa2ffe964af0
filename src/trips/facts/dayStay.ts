import type { DayItinerary, TripStop } from '@/records/trip';
import { stopKeyOf } from './stopKey';

/** Where the traveller sleeps after a day. */
export interface DayStay {
  /** "area" is a place to find a bed in; anything unknown reads like "hotel". */
  kind?: 'area' | 'pinned' | 'hotel' | (string & {});
  name?: string | null;
  /** False when nobody knows where on the map it is. */
  located?: boolean;
  source?: 'booking' | 'traveler' | 'document' | 'suggested' | 'owner' | (string & {}) | null;
  confirmation_number?: string | null;
  alternatives?: string[] | null;
  /** Nights in a row with the same one are one stay. */
  place_key?: string | null;
  trip_day_destination_id?: number | null;
  stop_key?: string | null;
}

export const stayOf = (day: DayItinerary | null | undefined): DayStay | null =>
  (day?.stay as DayStay | null | undefined) ?? null;

/** A day of somebody else's trip: the hotel that they chose is not "yours". */
export function dayOfOthers(day: DayItinerary): DayItinerary {
  const stay = stayOf(day);
  const isChosen = stay?.source === 'traveler' || stay?.source === 'document';
  return isChosen ? { ...day, stay: { ...stay, source: 'owner' } } : day;
}

/** A stop that was merged from several rows of the day stands for all of them. */
export function rowIdsOf(stop: TripStop): number[] {
  const { trip_day_destination_ids: merged, trip_day_destination_id: one } = stop;
  const ids = merged?.length ? merged : [one];
  return ids.filter((id) => id != null).map(Number);
}

/** Whether the stop is the night's stay. `stops` is the list in which it stands at `index`. */
export function isTonightStop(
  day: DayItinerary | null | undefined,
  stop: TripStop | null | undefined,
  index: number,
  stops: readonly TripStop[] = [],
): boolean {
  const stay = stayOf(day);
  if (!stay || stay.located === false || !stop) return false;
  const rowIds = rowIdsOf(stop);
  if (stay.trip_day_destination_id != null && rowIds.length)
    return rowIds.includes(Number(stay.trip_day_destination_id));
  if (!stay.stop_key || stopKeyOf(stop) !== stay.stop_key) return false;
  // A day may pass its hotel at noon: only the last time is the night.
  const last = stops.findLastIndex((other) => stopKeyOf(other) === stay.stop_key);
  return last === -1 || last === index;
}

/** The position of the night's stay among the stops, or -1. */
export const tonightIndexOf = (
  day: DayItinerary | null | undefined,
  stops: readonly TripStop[],
): number => stops.findLastIndex((stop, i) => isTonightStop(day, stop, i, stops));

/** The same in a list, where a stay that nobody has located yet is among the stops as well. */
export function nightIndexOf(
  day: DayItinerary | null | undefined,
  stops: readonly TripStop[],
): number {
  const { located, stop_key } = stayOf(day) ?? {};
  return located === false && stop_key
    ? stops.findLastIndex((stop) => stopKeyOf(stop) === stop_key)
    : tonightIndexOf(day, stops);
}

/** Numbers a day's stops from 1. The night's stay has a bed in place of a number. */
export function tonightNumbering(day: DayItinerary | null | undefined, stops: readonly TripStop[]) {
  const tonightIndex = nightIndexOf(day, stops);
  const isAmong = tonightIndex >= 0;
  return {
    tonightIndex,
    numberOf: (index: number) => (isAmong && index > tonightIndex ? index : index + 1),
    total: stops.length - (isAmong ? 1 : 0),
  };
}

/** The first and the last day of a stay, by `day_index`. */
export interface StayNights {
  from: number;
  to: number;
}

/** Nights that nobody has booked have none, wherever the hotel was found. */
const bookingOf = ({ source, confirmation_number: number }: DayStay): string | null =>
  source === 'booking' ? (number ?? '') : null;

/** The nights in a row at the same place that are booked together, or not at all. */
export function stayNights(days: readonly DayItinerary[], dayIndex: number): StayNights | null {
  const stays = new Map(days.map((day) => [Number(day.day_index), stayOf(day)]));
  const stay = stays.get(dayIndex);
  if (!stay) return null;
  const booking = bookingOf(stay);
  const isSame = (index: number) => {
    const other = stays.get(index);
    return !!stay.place_key && other?.place_key === stay.place_key && bookingOf(other) === booking;
  };
  let [from, to] = [dayIndex, dayIndex];
  while (isSame(from - 1)) from--;
  while (isSame(to + 1)) to++;
  return { from, to };
}
