import { session } from '@/core/session/session';
import { hasScreen } from '@/core/ui/hasScreen';
import { router } from '@/core/ui/router';
import { navigateToStop } from '@/maps/handOff/navigators';
import { buildDayNavigationUrl } from '@/trips/facts/dayNavigation';

import type { DirectionsTarget } from './directionsTarget';

/** Opens the app's own navigation. Answers false while this version has none. */
function openNavigation({ latitude, longitude, ...stop }: DirectionsTarget): boolean {
  const pathname = '/navigation';
  if (!hasScreen(pathname)) return false;
  const given = { destLat: latitude, destLng: longitude, ...stop };
  const params = Object.fromEntries(Object.entries(given).map(([name, v]) => [name, String(v)]));
  router.push({ pathname: pathname as '/day/[dayId]', params: params as { dayId: string } });
  return true;
}

/** Answers whether somebody guides the traveller now. */
export const startDirections = async (target: DirectionsTarget): Promise<boolean> =>
  openNavigation(target) ||
  navigateToStop({
    name: target.destName,
    latitude: target.latitude,
    longitude: target.longitude,
  });

/** What a press on the notice of an alarm opens. */
export function openAlarmStop(target: DirectionsTarget): void {
  if (openNavigation(target)) return;
  const userId = session.store.getState().user?.id;
  const trip = { id: target.tripId, type: target.tripType, userId };
  router.push(buildDayNavigationUrl(trip, target.dayId) as '/day/[dayId]');
}
