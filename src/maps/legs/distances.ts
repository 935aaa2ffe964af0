/*
 * Gives in kilometres what haversine measures in metres, between bare coordinates or between two
 * waypoints whose positions may be text or absent.
 */
import { haversine } from '@/trips/facts/haversine';

export const calculateDistanceKm = (
  lat1: number,
  lng1: number,
  lat2: number,
  lng2: number,
): number => haversine(lat1, lng1, lat2, lng2) / 1000;

interface MaybePlaced {
  /**
   * Null is swapped for NaN before Number sees it, because Number(null) is 0, a real latitude.
   */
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
