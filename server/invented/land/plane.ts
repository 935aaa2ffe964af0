import type { LatLng } from './geometry';

/** Metres east and north of a middle: flat enough for one city. */
export interface Spot {
  x: number;
  y: number;
}

const METERS_A_DEGREE = 111_195;

export interface Plane {
  toSpot: (at: LatLng) => Spot;
  toLatLng: (spot: Spot) => LatLng;
}

export function planeAround(middle: LatLng): Plane {
  const across = METERS_A_DEGREE * Math.cos((middle.lat * Math.PI) / 180);
  return {
    toSpot: (at) => ({
      x: (at.lng - middle.lng) * across,
      y: (at.lat - middle.lat) * METERS_A_DEGREE,
    }),
    toLatLng: (spot) => ({
      lat: middle.lat + spot.y / METERS_A_DEGREE,
      lng: middle.lng + spot.x / across,
    }),
  };
}

export const gap = (a: Spot, b: Spot): number => ((a.x - b.x) ** 2 + (a.y - b.y) ** 2) ** 0.5;

/** The point of the stretch from `a` to `b` that is nearest to `spot`. */
export function nearestOnStretch(spot: Spot, a: Spot, b: Spot): Spot {
  const dx = b.x - a.x;
  const dy = b.y - a.y;
  const length = dx * dx + dy * dy;
  const along = length === 0 ? 0 : ((spot.x - a.x) * dx + (spot.y - a.y) * dy) / length;
  const share = along < 0 ? 0 : along > 1 ? 1 : along;
  return { x: a.x + dx * share, y: a.y + dy * share };
}
