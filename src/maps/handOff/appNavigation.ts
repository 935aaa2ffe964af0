import { pushOnce } from '@/core/ui/pushOnce';
import type { Place } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { positionOf } from '@/trips/facts/position';
import { destinationIdOf, stopKeyOf } from '@/trips/facts/stopKey';

/** Leads to a stop in this app. With its trip, also on the streets that were saved with it. */
export function openAppNavigation(
  stop: Place,
  trip?: Pick<TripAddress, 'id' | 'type'> | null,
): boolean {
  const at = positionOf(stop);
  if (!at) return false;
  const known = {
    destLat: at.latitude,
    destLng: at.longitude,
    destName: stop.name,
    destId: destinationIdOf(stop),
    stopKey: stopKeyOf(stop),
    tripId: trip?.id,
    tripType: trip?.type,
  };
  const query = new URLSearchParams(
    Object.entries(known).flatMap(([name, value]) => (value ? [[name, String(value)]] : [])),
  );
  pushOnce(`/navigation?${query}`);
  return true;
}
