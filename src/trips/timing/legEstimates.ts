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

/** Between towns, where trains and cars go faster once they are out. */
const FAR_PROFILES: Partial<Record<LegMode, { speed: number; overhead: number }>> = {
  DRIVING: { speed: 27.8, overhead: 1500 },
  TRANSIT: { speed: 46, overhead: 2400 },
};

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

/** On any day so short a way is walked, */
const SHORT_WALK = 1000;
/** and one that is longer than this isn't, whatever the day says. */
const LONGEST: Partial<Record<LegMode, number>> = { WALKING: 2500, BICYCLING: 15_000 };
const SHORTEST_FLIGHT = 150_000;

/** How people travel a leg of a day: what the day names is the means for its longer ones. */
export function legModeOf(metres: number, dayMode?: string | null): LegMode {
  const mode = normalizeMode(dayMode);
  if (metres > (LONGEST[mode] ?? Infinity)) return 'TRANSIT';
  if (metres <= SHORT_WALK && mode !== 'BICYCLING') return 'WALKING';
  return mode === 'FLYING' && metres < SHORTEST_FLIGHT ? 'DRIVING' : mode;
}

/** How long a leg takes when no route is known. */
export function estimateLegSeconds(from: Position, to: Position, mode?: string | null): number {
  const travel = normalizeMode(mode);
  const metres = metresBetween(from, to) * DETOUR;
  const profiles = [LEG_MODE_PROFILES[travel], FAR_PROFILES[travel] ?? []].flat();
  return Math.round(Math.min(...profiles.map(({ speed, overhead }) => metres / speed + overhead)));
}

/** The rest of a way on which the traveller is. A measured speed counts once it is that of a vehicle. */
export function secondsForMeters(
  metres: number,
  mode?: string | null,
  measured?: number | null,
): number {
  const moving = measured && measured > STANDING_STILL ? measured : null;
  return Math.round(metres / (moving ?? LEG_MODE_PROFILES[normalizeMode(mode)].speed));
}
