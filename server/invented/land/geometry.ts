/**
 * Lines and rings are flat lists: x0, y0, x1, y1, … Their unit is the world's width in the web
 * projection: x and y run from 0 (west, north) to 1.
 */
export type Line = number[];
/** The outer ring, then its holes. Rings repeat their first point at the end. */
export type Polygon = Line[];

export interface Box {
  minX: number;
  minY: number;
  maxX: number;
  maxY: number;
}

export interface LatLng {
  lat: number;
  lng: number;
}

const EARTH_RADIUS = 6_371_000;

export function projectX(lng: number): number {
  return (lng + 180) / 360;
}

export function projectY(lat: number): number {
  const clamped = Math.max(-85.051129, Math.min(85.051129, lat));
  const sine = Math.sin((clamped * Math.PI) / 180);
  return 0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI);
}

export function unproject(x: number, y: number): LatLng {
  return {
    lat: (Math.atan(Math.sinh(Math.PI * (1 - 2 * y))) * 180) / Math.PI,
    lng: x * 360 - 180,
  };
}

export function projectLine(positions: number[][]): Line {
  const line: Line = [];
  for (const [lng, lat] of positions) line.push(projectX(lng), projectY(lat));
  return line;
}

export function boxOf(line: Line): Box {
  let [minX, minY] = [Infinity, Infinity];
  let [maxX, maxY] = [-Infinity, -Infinity];
  for (let i = 0; i < line.length; i += 2) {
    const x = line[i];
    const y = line[i + 1];
    if (x < minX) minX = x;
    if (x > maxX) maxX = x;
    if (y < minY) minY = y;
    if (y > maxY) maxY = y;
  }
  return { minX, minY, maxX, maxY };
}

export function boxesMeet(a: Box, b: Box): boolean {
  return a.minX <= b.maxX && a.maxX >= b.minX && a.minY <= b.maxY && a.maxY >= b.minY;
}

export function metersBetween(a: LatLng, b: LatLng): number {
  const lat1 = (a.lat * Math.PI) / 180;
  const lat2 = (b.lat * Math.PI) / 180;
  const half =
    Math.sin((lat2 - lat1) / 2) ** 2 +
    Math.cos(lat1) * Math.cos(lat2) * Math.sin(((b.lng - a.lng) * Math.PI) / 360) ** 2;
  return 2 * EARTH_RADIUS * Math.asin(Math.min(1, Math.sqrt(half)));
}

/** Twice the signed area; positive when the ring runs clockwise on a screen. */
export function ringArea(ring: Line): number {
  let area = 0;
  for (let i = 0; i + 3 < ring.length; i += 2) {
    area += ring[i] * ring[i + 3] - ring[i + 2] * ring[i + 1];
  }
  return area;
}

export function ringHolds(ring: Line, x: number, y: number): boolean {
  let inside = false;
  for (let i = 0; i + 3 < ring.length; i += 2) {
    const y0 = ring[i + 1];
    const y1 = ring[i + 3];
    if (y0 > y === y1 > y) continue;
    if (x < ring[i] + ((y - y0) / (y1 - y0)) * (ring[i + 2] - ring[i])) inside = !inside;
  }
  return inside;
}
