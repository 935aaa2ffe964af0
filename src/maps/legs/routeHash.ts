import type { GeoPoint } from './route.types';

interface Point {
  latitude?: number | string | null;
  longitude?: number | string | null;
}

/** FNV-1a, 32 bits. */
function fnv1a(text: string): number {
  let hash = 2166136261;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 16777619);
  return hash >>> 0;
}

const placeOf = ({ latitude, longitude }: Point, decimals: number): string[] => {
  const place = [latitude, longitude].map((value) => parseFloat(String(value)));
  return place.some(Number.isNaN) ? [] : [place.map((v) => v.toFixed(decimals)).join()];
};

/** Names a route by the places that it passes; empty when it passes none. */
export function hashRouteWaypoints(points?: readonly Point[] | null): string {
  const text = (points ?? []).flatMap((point) => placeOf(point, 6)).join('|');
  return text && fnv1a(text).toString(36);
}

/** With the time of the trip's last change a changed trip has another key. */
export function generateDirectionsCacheKey(
  points?: readonly Point[] | null,
  updatedAt?: string | null,
): string {
  const hash = hashRouteWaypoints(points);
  return hash && updatedAt ? `${hash}_${updatedAt}` : hash;
}

export const navRouteDestKey = (destination: GeoPoint, mode: string): string =>
  `${placeOf(destination, 5)}:${mode.toUpperCase()}`;
