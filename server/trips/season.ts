type Season = 'winter' | 'spring' | 'summer' | 'fall';

const NORTH: Season[] = ['winter', 'spring', 'summer', 'fall'];
/** Nearer to the equator than this, the year has no four seasons to plan for. */
const TROPICS = 15;

/** The season of a month, 1 to 12, at a latitude; null where there is none. */
export function seasonAt(month: number, latitude: number): Season | null {
  if (Math.abs(latitude) < TROPICS) return null;
  const quarter = Math.floor((month % 12) / 3);
  return NORTH[(quarter + (latitude < 0 ? 2 : 0)) % 4];
}
