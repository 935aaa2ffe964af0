import type { Position } from './distance';
import islands from './islands.json';

type Island = [
  country: string,
  name: string,
  south: number,
  west: number,
  north: number,
  east: number,
];

/** Those without a bridge or a tunnel to another country. */
const islandCountries =
  'AG AU AW BB BM BS CU CV CW CY DM DO FJ FO GD GP GU HT ID IE IM IS JE JM JP KM KN KY LC LK MG MP MQ MT MU MV NC NZ PF PG PH PR RE SB SC ST TC TO TT TW VC VG VI VU WS YT';

/** What one can cross without a ship or a plane: an island, or all that is joined to the continents. */
export function landOf({ lat, lng, country_code }: Position & { country_code: string }): string {
  const island = (islands as Island[]).find(
    ([country, , south, west, north, east]) =>
      country === country_code && south <= lat && lat <= north && west <= lng && lng <= east,
  );
  // Belfast stands on Ireland as well.
  if (island) return island[1] === 'Ireland' ? 'IE' : island[1];
  return islandCountries.includes(country_code) ? country_code : 'mainland';
}

/** A continent or the main land of a country, as opposed to one of its islands. */
export const isWholeLand = (land: string) => land === 'mainland' || land.length === 2;
