import type { GoogleTravelMode } from '@/maps/legs/route.types';

export type TravelMode = GoogleTravelMode;

interface Travel {
  /** Metres a second, where nothing better is known. */
  speed: number;
  /** So far from the way one has left it. */
  offRoute: number;
  /** So near to the goal one is there. */
  arrival: number;
  /** Where the road ends so near to the goal, one is there too: cars are left in the street. */
  door: number;
  /** So many metres ahead a turn is said: now, soon and early. */
  turns: readonly number[];
}

const TURNS = [50, 200, 500];

const BY_MODE: Record<TravelMode, Travel> = {
  DRIVING: { speed: 16.7, offRoute: 100, arrival: 30, door: 150, turns: TURNS },
  WALKING: { speed: 1.4, offRoute: 50, arrival: 20, door: 50, turns: [30, 100, 300] },
  BICYCLING: { speed: 4.2, offRoute: 50, arrival: 20, door: 50, turns: TURNS },
  TRANSIT: { speed: 13.9, offRoute: 100, arrival: 30, door: 150, turns: TURNS },
};

/** Where no road leads, cars are slow. */
const OFF_ROAD_DRIVING_SPEED_MS = 25 / 3.6;
/** A slower measured speed is that of a traffic light. */
const MOVING_MS = 5;

/** A word that isn't known counts as a car. */
export const travelOf = (mode?: string | null): Travel =>
  BY_MODE[mode as TravelMode] ?? BY_MODE.DRIVING;

export function estimateETA(metres: number, mode?: string, measured?: number | null): number {
  const speed = measured && measured > MOVING_MS ? measured : travelOf(mode).speed;
  return Math.round(metres / speed);
}

export function offRoadLegSeconds(metres: number, mode?: string): number {
  const isCar = mode !== 'WALKING' && mode !== 'BICYCLING';
  return Math.round(metres / (isCar ? OFF_ROAD_DRIVING_SPEED_MS : travelOf(mode).speed));
}
