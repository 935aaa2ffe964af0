import type { GeoPoint } from './route.types';

/** The numbers of an encoded polyline. Nothing past the end of the text is read. */
export function decodeNumbers(text: string): number[] {
  const numbers: number[] = [];
  let value = 0;
  let shift = 0;
  for (let i = 0; i < text.length; i++) {
    const chunk = text.charCodeAt(i) - 63;
    value |= (chunk & 31) << shift;
    shift += 5;
    if (chunk >= 32 && i < text.length - 1) continue;
    numbers.push(value & 1 ? ~(value >>> 1) : value >>> 1);
    value = shift = 0;
  }
  return numbers;
}

/** The points of a line as directions services write it. */
export function decodePolyline(text?: string | null): GeoPoint[] {
  const numbers = decodeNumbers(text ?? '');
  const points: GeoPoint[] = [];
  let [lat, lng] = [0, 0];
  for (let i = 0; i < numbers.length; i += 2) {
    lat += numbers[i];
    lng += numbers[i + 1] ?? 0;
    points.push({ latitude: lat / 1e5, longitude: lng / 1e5 });
  }
  return points;
}
