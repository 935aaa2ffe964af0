import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useAuth } from '@/core/session/useAuth';
import { scrollAnchorIntoView } from '@/core/ui/revealInScroll';
import { space } from '@/core/ui/scale';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { useNow } from '@/core/ui/useNow';
import { useWaitingDraft } from '@/modify/waiting/useWaitingDraft';
import type { DayItinerary } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { buildDayNavigationUrl } from '@/trips/facts/dayNavigation';
import { localToday } from '@/trips/facts/tripDates';
import { isOwnTrip } from '@/trips/facts/tripKind';
import { isOwnersPage } from '@/trips/isOwnersPage';

import { TITLE_BAR_HEIGHT } from './TitleBar';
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
  { isWide, scroll, isUnderBar }: PageFrameState,
  { go, onDayPress }: Options,
): TripPage {
  const { user } = useAuth();
  const { online } = useNetworkState();
  const today = useNow(localToday);
  const isOwner = isOwnTrip(trip, user?.id);
  const isCutOff = offline || !online;
  const isEditable = isOwnersPage({ isOwner, tripType: address.type }) && !isCutOff;
  const waitingDraft = useWaitingDraft(
    trip && user && isEditable ? { id: trip.id, userId: user.id } : null,
  );
  const head = useSafeAreaInsets().top + TITLE_BAR_HEIGHT + space.s;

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
    isOwner,
    offline,
    isCutOff,
    postPlan,
    waitingDraft,
    isWide,
    reload,
    patch,
    openDay,
    reveal(view) {
      scrollAnchorIntoView(view, scroll.current, isUnderBar ? head : space.s);
      return head;
    },
  };
}
