import { useAuth } from '@/core/session/useAuth';
import type { DayItinerary } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { buildDayNavigationUrl } from '@/trips/facts/dayNavigation';
import { isOwnTrip } from '@/trips/facts/tripKind';
import { useLocalToday } from '@/trips/timing/useLocalToday';

import type { TripPage } from './tripPage.types';
import type { PageFrameState } from './usePageFrame';

type Open = Pick<TripPage, 'trip' | 'offline' | 'postPlan' | 'reload' | 'patch'>;

interface Options {
  /** Opens the screen of a day. */
  go: (path: string) => void;
  /** Takes the place of opening a day's screen. */
  onDayPress?: TripPage['openDay'];
}

/** What the page of a trip and that of a day have in common. */
export function useTripPage(
  address: TripAddress,
  { trip, offline, postPlan, reload, patch }: Open,
  { isWide, holdScroll }: PageFrameState,
  { go, onDayPress }: Options,
): TripPage {
  const { user } = useAuth();
  const today = useLocalToday();

  function openDay(day: DayItinerary, stopIndex?: number): void {
    if (!day.id) return;
    if (onDayPress) return onDayPress(day, stopIndex);
    const around: TripAddress = {
      id: address.id ?? trip?.id ?? null,
      type: address.type,
      userId: trip ? trip.user_id : address.userId,
      shareToken: address.shareToken ?? trip?.share_token,
    };
    go(buildDayNavigationUrl(around, day.id, stopIndex));
  }

  return {
    trip,
    tripType: address.type,
    today,
    isOwner: isOwnTrip(trip, user?.id),
    offline,
    postPlan,
    isWide,
    reload,
    patch,
    openDay,
    holdScroll,
  };
}
