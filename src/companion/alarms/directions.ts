/*
 * Passes a stop to the navigation screen as route parameters, each turned into text, with latitude
 * and longitude renamed to destLat and destLng.
 */
import { router } from '@/core/ui/router';

import type { DirectionsTarget } from './directionsTarget';

/** Opens the app's own navigation. */
export function startDirections({ latitude, longitude, ...stop }: DirectionsTarget): void {
  const given = { destLat: latitude, destLng: longitude, ...stop };
  const params = Object.fromEntries(Object.entries(given).map(([name, v]) => [name, String(v)]));
  router.push({ pathname: '/navigation', params });
}
