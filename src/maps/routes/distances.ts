import { kilometresBetween } from '@/trips/facts/position';

export const calculateDistanceKm = (
  lat1: number,
  lng1: number,
  lat2: number,
  lng2: number,
): number =>
  kilometresBetween({ latitude: lat1, longitude: lng1 }, { latitude: lat2, longitude: lng2 });

export const calculateDistanceMeters = (...ends: Parameters<typeof calculateDistanceKm>): number =>
  calculateDistanceKm(...ends) * 1000;

const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** The direction in which the way begins: 0 is north, 90 east. */
export function calculateBearing(lat1: number, lng1: number, lat2: number, lng2: number): number {
  const [from, to, turn] = [lat1, lat2, lng2 - lng1].map(radians);
  const y = Math.sin(turn) * Math.cos(to);
  const x = Math.cos(from) * Math.sin(to) - Math.sin(from) * Math.cos(to) * Math.cos(turn);
  return ((Math.atan2(y, x) * 180) / Math.PI + 360) % 360;
}

interface MaybePlaced {
  latitude?: number | string | null;
  longitude?: number | string | null;
}

/** 0 without two ends, NaN when an end lacks a readable position. */
export const calculateDistanceBetweenWaypoints = (
  a: MaybePlaced | null | undefined,
  b: MaybePlaced | null | undefined,
): number =>
  a && b
    ? calculateDistanceKm(
        Number(a.latitude ?? NaN),
        Number(a.longitude ?? NaN),
        Number(b.latitude ?? NaN),
        Number(b.longitude ?? NaN),
      )
    : 0;
