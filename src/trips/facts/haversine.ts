const RADIANS = Math.PI / 180;
const EARTH_DIAMETER_M = 12_742_000;

/** Metres between two points. In plain numbers, for a city's hundreds of thousands of them. */
export function haversine(lat1: number, lng1: number, lat2: number, lng2: number): number {
  const tall = Math.sin(((lat2 - lat1) * RADIANS) / 2);
  const wide = Math.sin(((lng2 - lng1) * RADIANS) / 2);
  const a = tall * tall + Math.cos(lat1 * RADIANS) * Math.cos(lat2 * RADIANS) * wide * wide;
  return EARTH_DIAMETER_M * Math.atan2(Math.sqrt(a), Math.sqrt(1 - a));
}
