/*
 * Packs coordinates into the encoded polyline format that map services read.
 */
import type { LatLng } from '../invented/land/geometry';

function encodeNumber(value: number): string {
  let text = '';
  // The sign moves into the lowest bit: 1 becomes 2 and -1 becomes 1.
  let rest = value < 0 ? ~(value << 1) : value << 1;
  // Five bits at a time, lowest first; the extra 32 within 95 says that more follow.
  for (; rest >= 32; rest >>>= 5) text += String.fromCharCode((rest & 31) + 95);
  return text + String.fromCharCode(rest + 63);
}

/** A line as maps send it: differences in hundred-thousandths of a degree. */
export function encodePolyline(points: readonly LatLng[]): string {
  let [north, east] = [0, 0];
  return points
    .map(({ lat, lng }) => {
      // Rounding before subtracting keeps errors from adding up along the line.
      const [y, x] = [Math.round(lat * 1e5), Math.round(lng * 1e5)];
      const text = encodeNumber(y - north) + encodeNumber(x - east);
      [north, east] = [y, x];
      return text;
    })
    .join('');
}
