/*
 * Tells where a point lies in relation to the stops of a trip, in words for people. nearestStop
 * does the measuring; describeNear makes a phrase of its result, and isFarFromStops holds its
 * distance against a limit. Both have an answer for when no stop can be measured: null and false.
 */
import { formatDistance } from '@/core/texts/format';
import { getCurrentLocale, type TextParameters } from '@/core/texts/texts';
import type { TripStop } from '@/records/trip';
import {
  calculateBearing,
  kilometresBetween,
  type Position,
  positionOf,
} from '@/trips/facts/position';
import { stopKeyOf } from '@/trips/facts/stopKey';

import { nearnessTexts } from './nearnessTexts';

/** Nearer than this a point is at the stop itself. */
export const AT_STOP_KM = 0.05;
export const FAR_FROM_STOPS_KM = 150;
/**
 * Clockwise from north in steps of 45 degrees. compassPoint picks by index, and describeNear
 * builds its text keys from these names, so order and spelling both matter.
 */
export const COMPASS_POINTS = [
  'north',
  'northeast',
  'east',
  'southeast',
  'south',
  'southwest',
  'west',
  'northwest',
] as const;

type Stops = readonly (TripStop | null | undefined)[];
interface Options {
  /** The stop that is being placed. */
  excludeStopKey?: string | null;
}

export function compassPoint(bearing: number): (typeof COMPASS_POINTS)[number] {
  // The double remainder brings negative bearings into 0 to 360: -90 becomes 270, then 6, west. A
  // bearing of 359 rounds to 8, which the remainder below turns back to north.
  const eighths = Math.round((((bearing % 360) + 360) % 360) / 45);
  return COMPASS_POINTS[eighths % 8];
}

export function nearestStop(point: Position, stops: Stops, { excludeStopKey }: Options = {}) {
  let nearest: { stop: TripStop; at: Position; distanceKm: number } | null = null;
  for (const stop of stops) {
    const at = positionOf(stop);
    if (!stop || !at || (excludeStopKey && stopKeyOf(stop) === excludeStopKey)) continue;
    const distanceKm = kilometresBetween(at, point);
    // Of two stops equally near, the earlier in the list stays.
    if (!nearest || distanceKm < nearest.distanceKm) nearest = { stop, at, distanceKm };
  }
  if (!nearest) return null;
  const { stop, at, distanceKm } = nearest;
  // Measured from the stop to the point, so that the phrase reads "north of" the stop.
  const bearingDeg = calculateBearing(at, point);
  return { stop, distanceKm, bearingDeg, direction: compassPoint(bearingDeg) };
}

/** To ten metres: nobody counts single ones from a map. */
export const formatNearDistance = (distanceKm: number): string =>
  formatDistance(getCurrentLocale(), Math.round(distanceKm * 100) * 10);

/** "350 m north of the Belém Tower", or null when no stop has a place. */
export function describeNear(
  point: Position,
  stops: Stops,
  {
    t = nearnessTexts.t,
    ...options
  }: Options & { t?: (key: NearnessKey, parameters?: TextParameters) => string } = {},
): string | null {
  const near = nearestStop(point, stops, options);
  if (!near) return null;
  const name = near.stop.name ?? '';
  // Compares the distance before rounding: 40 m is at the stop, while exactly 50 m already gets a
  // distance and a direction.
  if (near.distanceKm < AT_STOP_KM) return t('pinned_place_location.at', { name });
  const distance = formatNearDistance(near.distanceKm);
  return t(`pinned_place_location.near_${near.direction}`, { distance, name });
}
type NearnessKey = keyof typeof nearnessTexts.rows;

/**
 * Without a stop to measure from the distance counts as 0, so the answer is false for any limit of
 * 0 or more.
 */
export const isFarFromStops = (
  point: Position,
  stops: Stops,
  limitKm = FAR_FROM_STOPS_KM,
  options?: Options,
): boolean => (nearestStop(point, stops, options)?.distanceKm ?? 0) > limitKm;

/** "38.6916, −9.2160", with the sign for minus. */
export const formatCoordinates = ({ latitude, longitude }: Position, decimals = 4): string =>
  [latitude, longitude]
    .map((degrees) => degrees.toFixed(decimals))
    .map((text) => text.replace('-', Number(text) === 0 ? '' : '\u2212'))
    .join(', ');
