import type { Position } from '@/trips/facts/position';

/** A hotel has streets around it, also where there is only one. */
const MARGIN_DEG = 0.005;

/** South-west and north-east of all places. */
export function cornersAround(places: Position[]): Position[] {
  const latitudes = places.map(({ latitude }) => latitude);
  const longitudes = places.map(({ longitude }) => longitude);
  return [
    {
      latitude: Math.min(...latitudes) - MARGIN_DEG,
      longitude: Math.min(...longitudes) - MARGIN_DEG,
    },
    {
      latitude: Math.max(...latitudes) + MARGIN_DEG,
      longitude: Math.max(...longitudes) + MARGIN_DEG,
    },
  ];
}
