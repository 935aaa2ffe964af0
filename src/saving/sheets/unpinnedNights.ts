import type { DayItinerary, Place } from '@/records/trip';
import { stopKeyOf } from '@/trips/facts/stopKey';
import { dayNumberOf } from '@/trips/facts/tripDays';

/** The nights in a row that the traveller spends at one place. */
export interface NightRun {
  /** The day that the first night ends. */
  dayId: number;
  stopKey: string;
  /** Empty for a place without one. */
  name: string;
  firstNight: number;
  lastNight: number;
}

/** A stay that has no place on the map yet. */
export interface UnpinnedStay extends NightRun {
  /** The row of the stay among the stops of its first day. */
  tripDayDestinationId: number;
}

type SleepPlace = Place | string | null | undefined;

const isGiven = (value: unknown) => value !== undefined && value !== null && value !== '';

export function hasCoordinates(place: SleepPlace): boolean {
  if (!place || typeof place === 'string') return false;
  const { latitude, longitude } = place;
  if (!isGiven(latitude) || !isGiven(longitude)) return false;
  const [lat, lng] = [Number(latitude), Number(longitude)];
  // Both at zero is how records write "unknown".
  return Number.isFinite(lat) && Number.isFinite(lng) && (lat !== 0 || lng !== 0);
}

export const stayNameOf = (place: SleepPlace): string =>
  (typeof place === 'string' ? place : (place?.name ?? '')).trim();

/** The stays without a place on the map, each with its nights. */
export function unpinnedNights(days: readonly DayItinerary[]): NightRun[] {
  const nights = days
    .filter(({ id, day_index }) => id && isGiven(day_index) && Number.isFinite(Number(day_index)))
    .sort((a, b) => Number(a.day_index) - Number(b.day_index));
  const runs: NightRun[] = [];
  for (const day of nights) {
    const place = day.location_for_sleep;
    if (!place || typeof place === 'string' || day.overnight_aboard || hasCoordinates(place))
      continue;
    const stopKey = stopKeyOf(place);
    if (stopKey === null) continue;
    const night = dayNumberOf(day, days) ?? Number(day.day_index);
    const last = runs.at(-1);
    if (last?.stopKey === stopKey && last.lastNight === night - 1) last.lastNight = night;
    else {
      const name = stayNameOf(place);
      runs.push({ dayId: Number(day.id), stopKey, name, firstNight: night, lastNight: night });
    }
  }
  return runs;
}

/** The row of a stay among the stops of its day; the last one where it stands there twice. */
export function stayRowId(day: DayItinerary, stopKey: string): number | null {
  const stop = day.destinations?.findLast((one) => stopKeyOf(one) === stopKey);
  const id = stop?.trip_day_destination_ids?.at(-1) ?? stop?.trip_day_destination_id;
  return isGiven(id) && Number.isFinite(Number(id)) ? Number(id) : null;
}
