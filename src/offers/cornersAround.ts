import type { Position } from '@/trips/facts/position';

/** A place has streets around it, also where there is only one. */
const STREETS_DEG = 0.005;

/** South-west and north-east of all places. */
export function cornersAround(places: Position[], marginDeg = STREETS_DEG): Position[] {
  const latitudes = places.map(({ latitude }) => latitude);
  const longitudes = places.map(({ longitude }) => longitude);
  return [
    {
      latitude: Math.min(...latitudes) - marginDeg,
      longitude: Math.min(...longitudes) - marginDeg,
    },
    {
      latitude: Math.max(...latitudes) + marginDeg,
      longitude: Math.max(...longitudes) + marginDeg,
    },
  ];
}
