import type { TripStop } from '@/records/trip';

import { kilometresBetween, mapPositionOf } from '../facts/position';

const KM_PER_HOUR: Record<string, number> = {
  walking: 5,
  bike: 20,
  boat: 30,
  bus: 50,
  car: 80,
  train: 120,
  plane: 800,
};

const START_OF_DAY = 8.5 * 60;
const STAY = 60;
const UNKNOWN_LEG = 60;
const TIME_TO_GET_GOING = 10;

/**
 * The hour at which a travel day reaches the other weather: as its plan has it, or else when it is
 * likely to be at its middle stop.
 */
export function estimateTransitionHour(
  stops: TripStop[] | null | undefined,
  mode: string | null = 'car',
): number | null {
  if (!stops || stops.length < 2) return null;
  const arrival = stops.find(({ visit }) => visit?.way)?.visit;
  if (arrival) return Math.min(23, Math.round(arrival.from / 60));
  const speed = (mode && Object.hasOwn(KM_PER_HOUR, mode) && KM_PER_HOUR[mode]) || KM_PER_HOUR.car;
  const way = stops.slice(0, Math.floor(stops.length / 2) + 1).map(mapPositionOf);
  const minutes = way.slice(1).reduce((sum, to, i) => {
    const from = way[i];
    const leg =
      from && to ? (kilometresBetween(from, to) / speed) * 60 + TIME_TO_GET_GOING : UNKNOWN_LEG;
    return sum + STAY + leg;
  }, START_OF_DAY);
  return Math.min(23, Math.round(minutes / 60));
}
