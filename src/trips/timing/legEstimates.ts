import { metresBetween, type Position } from '../facts/position';

/** Metres a second, and the seconds that each leg takes beside the way itself. */
const LEG_MODE_PROFILES = {
  WALKING: { speed: 1.35, overhead: 0 },
  BICYCLING: { speed: 4.2, overhead: 30 },
  DRIVING: { speed: 11.1, overhead: 120 },
  TRANSIT: { speed: 7.5, overhead: 300 },
  BOAT: { speed: 8.3, overhead: 600 },
  FLYING: { speed: 222, overhead: 5400 },
};
export type LegMode = keyof typeof LEG_MODE_PROFILES;

const WORDS: [LegMode, string[]][] = [
  ['WALKING', ['WALKING', 'WALK']],
  ['BICYCLING', ['BICYCLING', 'CYCLING', 'BIKE']],
  ['TRANSIT', ['TRANSIT', 'PUBLIC_TRANSPORT', 'TRAIN', 'BUS']],
  ['FLYING', ['FLYING', 'PLANE', 'FLIGHT', 'AIR']],
  ['BOAT', ['BOAT', 'FERRY', 'CRUISE']],
];

/** Ways are longer than the line between their ends. */
const DETOUR = 1.25;
const STANDING_STILL = 5;

/** An unknown word counts as a car. */
export function normalizeMode(word?: string | null): LegMode {
  const upper = word?.toUpperCase() ?? '';
  return WORDS.find(([, words]) => words.includes(upper))?.[0] ?? 'DRIVING';
}

/** How long a leg takes when no route is known. */
export function estimateLegSeconds(from: Position, to: Position, mode?: string | null): number {
  const { speed, overhead } = LEG_MODE_PROFILES[normalizeMode(mode)];
  return Math.round((metresBetween(from, to) * DETOUR) / speed + overhead);
}

export const estimateLegDurationsSeconds = (
  points: readonly Position[],
  mode?: string | null,
): number[] => points.slice(1).map((point, i) => estimateLegSeconds(points[i], point, mode));

/** The rest of a way on which the traveller is. A measured speed counts once it is that of a vehicle. */
export function secondsForMeters(
  metres: number,
  mode?: string | null,
  measured?: number | null,
): number {
  const moving = measured && measured > STANDING_STILL ? measured : null;
  return Math.round(metres / (moving ?? LEG_MODE_PROFILES[normalizeMode(mode)].speed));
}
