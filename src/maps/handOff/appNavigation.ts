import { pushOnce } from '@/core/ui/pushOnce';
import type { Place } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { positionOf } from '@/trips/facts/position';
import { destinationIdOf, stopKeyOf } from '@/trips/facts/stopKey';

/** Where a stop belongs. Without a network, what was saved with its trip and day leads there. */
export type StopPlace = Pick<TripAddress, 'id' | 'type'> & {
  dayId?: number | null;
  /** Among the stops of the day. */
  index?: number;
};

/** Leads to a stop in this app. */
export function openAppNavigation(stop: Place, trip?: StopPlace): boolean {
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
    dayId: trip?.dayId,
    destIndex: trip?.index,
  };
  const query = new URLSearchParams(
    Object.entries(known).flatMap(([name, value]) =>
      value || value === 0 ? [[name, String(value)]] : [],
    ),
  );
  pushOnce(`/navigation?${query}`);
  return true;
}
