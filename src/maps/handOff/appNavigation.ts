import { given } from '@/core/client/given';
import { pushOnce } from '@/core/ui/pushOnce';
import type { Place } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import type { DayCardPage } from '@/trips/cardPage.types';
import { positionOf } from '@/trips/facts/position';
import { destinationIdOf, stopKeyOf } from '@/trips/facts/stopKey';

/** Where a stop belongs. Without a network, what was saved with its trip and day leads there. */
export type StopPlace = TripAddress & {
  dayId?: number | null;
  /** Among the stops of the day. */
  index?: number;
};

/** The day of a page, for what is offered or entered there. */
export const placeOnPage = ({ trip, tripType, day }: DayCardPage): StopPlace => ({
  id: trip?.id ?? null,
  type: tripType,
  userId: trip?.user_id,
  shareToken: trip?.share_token,
  dayId: day.id,
});

/** What the navigation is opened with. Null for a stop that nobody has located. */
export function appNavigationParams(stop: Place, trip?: StopPlace): Record<string, string> | null {
  const at = positionOf(stop);
  if (!at) return null;
  const destId = destinationIdOf(stop);
  return given({
    destLat: at.latitude,
    destLng: at.longitude,
    destName: stop.name,
    destId,
    stopKey: destId === null && stopKeyOf(stop),
    tripId: trip?.id,
    tripType: trip?.type,
    shareToken: trip?.type === 'public_trip' && trip.shareToken,
    dayId: trip?.dayId,
    destIndex: trip?.index,
  });
}

/** Leads to a stop in this app. */
export function openAppNavigation(stop: Place, trip?: StopPlace): boolean {
  const params = appNavigationParams(stop, trip);
  if (params) pushOnce(`/navigation?${new URLSearchParams(params)}`);
  return !!params;
}
