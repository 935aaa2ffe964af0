import { type LegMode, legSeconds, speedOf } from '@/records/ways';

import { metresBetween, type Position } from '../facts/position';

const WORDS: [LegMode, string[]][] = [
  ['WALKING', ['WALKING', 'WALK']],
  ['BICYCLING', ['BICYCLING', 'CYCLING', 'BIKE']],
  ['TRANSIT', ['TRANSIT', 'PUBLIC_TRANSPORT', 'TRAIN', 'BUS']],
  ['FLYING', ['FLYING', 'PLANE', 'FLIGHT', 'AIR']],
  ['BOAT', ['BOAT', 'FERRY', 'CRUISE']],
];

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
export const estimateLegSeconds = (from: Position, to: Position, mode?: string | null): number =>
  legSeconds(metresBetween(from, to), normalizeMode(mode));

/** The rest of a way on which the traveller is. A measured speed counts once it is that of a vehicle. */
export function secondsForMeters(
  metres: number,
  mode?: string | null,
  measured?: number | null,
): number {
  const moving = measured && measured > STANDING_STILL ? measured : null;
  return Math.round(metres / (moving ?? speedOf(normalizeMode(mode))));
}
