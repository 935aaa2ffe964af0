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

/** Ways are longer than the line between their ends. */
const DETOUR = 1.25;
/** In minutes, for what happens on every way. */
export const TRAVEL_BUFFER = 5;
/** So many minutes before it leaves one is at the airport, with all that is asked there. */
export const AT_AIRPORT = 120;

export const speedOf = (mode: LegMode): number => LEG_MODE_PROFILES[mode].speed;

/** How long a leg takes when no route is known, by its length as the crow flies. */
export function legSeconds(metres: number, mode: LegMode): number {
  const profiles = [LEG_MODE_PROFILES[mode], FAR_PROFILES[mode] ?? []].flat();
  const seconds = profiles.map(({ speed, overhead }) => (metres * DETOUR) / speed + overhead);
  return Math.round(Math.min(...seconds));
}
