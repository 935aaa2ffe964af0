/** Where the square world of the tiles ends. */
const LAST_LATITUDE = 85.0511;

export const clampLatitude = (latitude: number): number =>
  Math.max(-LAST_LATITUDE, Math.min(LAST_LATITUDE, latitude));

/** The share of the world's square that lies north of a latitude. */
export function shareFromNorth(latitude: number): number {
  const angle = (clampLatitude(latitude) * Math.PI) / 180;
  return (1 - Math.log(Math.tan(angle) + 1 / Math.cos(angle)) / Math.PI) / 2;
}

function tileAt(share: number, zoom: number): number {
  const count = 2 ** zoom;
  return Math.max(0, Math.min(count - 1, Math.floor(share * count)));
}

export const tileColumn = (longitude: number, zoom: number): number =>
  tileAt((longitude + 180) / 360, zoom);
export const tileRow = (latitude: number, zoom: number): number =>
  tileAt(shareFromNorth(latitude), zoom);
