import type { Place } from '@/records/trip';

import { haversine } from './haversine';

export interface Position {
  latitude: number;
  longitude: number;
}

function degrees(value: unknown, limit: number): number | null {
  if (typeof value === 'string' && !/^\s*[-+]?(\d+\.?\d*|\.\d+)(e[-+]?\d+)?\s*$/i.test(value))
    return null;
  const read = typeof value === 'string' ? Number(value) : value;
  return typeof read === 'number' && Math.abs(read) <= limit ? read : null;
}

type Placed = Pick<Place, 'latitude' | 'longitude' | 'lat' | 'lng'>;

/** Where a place is, or null when the record does not say it. */
export function positionOf(place: Placed | null | undefined): Position | null {
  const latitude = degrees(place?.latitude, 90) ?? degrees(place?.lat, 90);
  const longitude = degrees(place?.longitude, 180) ?? degrees(place?.lng, 180);
  return latitude === null || longitude === null ? null : { latitude, longitude };
}

/** For maps and waypoints, where a 0 means that nobody filled the position in. */
export function mapPositionOf(place: Placed | null | undefined): Position | null {
  const position = positionOf(place);
  return position && position.latitude !== 0 && position.longitude !== 0 ? position : null;
}

const LEAST_MARGIN_DEG = 0.5;

/** Whether a place lies among others, or no further from them than they are apart. */
export function isNear(place: Position | null, others: readonly Position[]): boolean {
  if (!place || !others.length) return false;
  return (['latitude', 'longitude'] as const).every((axis) => {
    const values = others.map((other) => other[axis]);
    const [least, most] = [Math.min(...values), Math.max(...values)];
    const margin = Math.max(most - least, LEAST_MARGIN_DEG);
    return place[axis] >= least - margin && place[axis] <= most + margin;
  });
}

/** As the crow flies. */
export const metresBetween = (from: Position, to: Position): number =>
  haversine(from.latitude, from.longitude, to.latitude, to.longitude);

export const kilometresBetween = (from: Position, to: Position): number =>
  metresBetween(from, to) / 1000;

/** On the shorter way, also where that crosses the date line. */
export function positionBetween(from: Position, to: Position, share: number): Position {
  const east = turnBetween(from.longitude, to.longitude);
  return {
    latitude: from.latitude + (to.latitude - from.latitude) * share,
    longitude: turnBetween(0, from.longitude + east * share),
  };
}

const radians = (degree: number) => (degree * Math.PI) / 180;

/** The direction in which the way begins: 0 is north, 90 east. */
export function calculateBearing(from: Position, to: Position): number {
  const turn = radians(to.longitude - from.longitude);
  const [start, end] = [radians(from.latitude), radians(to.latitude)];
  const y = Math.sin(turn) * Math.cos(end);
  const x = Math.cos(start) * Math.sin(end) - Math.sin(start) * Math.cos(end) * Math.cos(turn);
  return ((Math.atan2(y, x) * 180) / Math.PI + 360) % 360;
}

/** From one direction to another, from -180 to 180: turns to the right are positive. */
export function turnBetween(from: number, to: number): number {
  const turn = to - from;
  return turn - 360 * Math.round(turn / 360);
}
