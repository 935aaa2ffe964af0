import type { GeoPoint } from './route.types';

/** Nothing past the end of the text is read: a number that it cuts off ends there. */
function readNumbers(text: string): Int32Array {
  const numbers = new Int32Array(text.length);
  let count = 0;
  let value = 0;
  let shift = 0;
  for (let i = 0; i < text.length; i++) {
    const chunk = text.charCodeAt(i) - 63;
    value |= (chunk & 31) << shift;
    shift += 5;
    if (chunk >= 32 && i < text.length - 1) continue;
    numbers[count++] = value & 1 ? ~(value >>> 1) : value >>> 1;
    value = shift = 0;
  }
  return numbers.subarray(0, count);
}

/** The numbers of an encoded polyline. */
export const decodeNumbers = (text: string): number[] => [...readNumbers(text)];

/** The points of a line as directions services write it. */
export function decodePolyline(text?: string | null): GeoPoint[] {
  const numbers = readNumbers(text ?? '');
  const points: GeoPoint[] = [];
  let lat = 0;
  let lng = 0;
  for (let i = 0; i < numbers.length; i += 2) {
    lat += numbers[i];
    lng += i + 1 < numbers.length ? numbers[i + 1] : 0;
    points.push({ latitude: lat / 1e5, longitude: lng / 1e5 });
  }
  return points;
}
