import { router } from 'expo-router';

import { session } from '@/core/session/session';
import { hasScreen } from '@/core/ui/hasScreen';
import { navigateToStop } from '@/maps/handOff/navigators';
import type { TripKind } from '@/records/trip';
import { buildDayNavigationUrl } from '@/trips/facts/dayNavigation';
import { mapPositionOf, type Position } from '@/trips/facts/position';
import type { OfflineDayPlan } from '@/trips/timing/timing.types';

import type { DayAlarm } from './alarm.types';

/** The stop that an alarm leads to. It travels with the alarm's notice. */
export interface DirectionsTarget extends Position {
  destId?: number;
  stopKey: string;
  destName: string;
  tripId: number;
  dayId: number;
  tripType: TripKind;
}

export function directionsTargetFor(
  { stopsByKey, tripId, dayId, tripType }: OfflineDayPlan,
  { stopKey, destinationId }: Pick<DayAlarm, 'stopKey' | 'destinationId'>,
): DirectionsTarget | null {
  const stop = stopsByKey.get(stopKey);
  const position = mapPositionOf(stop);
  if (!stop || !position) return null;
  return {
    ...(destinationId !== null && { destId: destinationId }),
    stopKey,
    destName: stop.name ?? '',
    ...position,
    tripId,
    dayId,
    tripType,
  };
}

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
