/*
 * Offers kilometresBetween to callers that hold loose coordinates, in kilometres or metres.
 */
import { kilometresBetween } from '@/trips/facts/position';

export const calculateDistanceKm = (
  lat1: number,
  lng1: number,
  lat2: number,
  lng2: number,
): number =>
  kilometresBetween({ latitude: lat1, longitude: lng1 }, { latitude: lat2, longitude: lng2 });

/**
 * Takes the same four numbers in the same order, latitude before longitude for each end.
 */
export const calculateDistanceMeters = (...ends: Parameters<typeof calculateDistanceKm>): number =>
  calculateDistanceKm(...ends) * 1000;

/**
 * Coordinates may be text, which Number converts. Missing ones are made NaN first, since
 * Number(null) would be 0, a real place on the equator.
 */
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
