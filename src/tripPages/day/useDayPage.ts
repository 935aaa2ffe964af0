import { router, useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { clock } from '@/platform/clock';
import type { SelectedMarker } from '@/maps/view/mapCard.types';
import type { DayItinerary } from '@/records/trip';
import { buildDayNavigationUrl } from '@/trips/facts/dayNavigation';

import type { DayPage } from './day.types';
import type { DayAddress } from './dayAddress';
import { mayEditDay } from './mayEditDay';
import { useDay } from './useDay';
import { useStopScroll } from './useStopScroll';

/** Stops that have just come have no place to scroll to yet. */
const ROWS_SETTLE_MS = 300;

interface Options {
  isWide: boolean;
  /** Takes the place of opening another day's screen. */
  onNavigateDay?: (dayId: number) => void;
}

/** Everything that the blocks of a day's page know and can do; no page until there is a day. */
export function useDayPage(
  { dayId, trip: address, stopIndex }: DayAddress,
  { isWide, onNavigateDay }: Options,
) {
  const { user } = useAuth();
  const state = useDay(dayId, address);
  const { day, trip, place, offline, problem, reload, postPlan } = state;
  const [selected, select] = useState<SelectedMarker | null>(null);
  // Who comes back from elsewhere looks at the whole day again.
  if (!useIsFocused() && selected) select(null);
  const [stopsOpen, setStopsOpen] = useState(true);
  const { placeStop, show, hold, ...scroll } = useStopScroll();

  const openDay = ({ id }: DayItinerary) => {
    if (onNavigateDay) return onNavigateDay(id);
    const { id: tripId, type: tripType, userId, shareToken } = address;
    const path = buildDayNavigationUrl(id, { tripId, tripType, userId, shareToken });
    router.replace(path as '/day/[dayId]');
  };
  const showStop = (index: number) => {
    if (stopsOpen) return show(index);
    setStopsOpen(true);
    clock.after(ROWS_SETTLE_MS, () => show(index));
  };
  const choose = (index: number) => {
    const stop = day?.destinations?.[index];
    if (stop) select({ indices: [index], stops: [stop] });
    return !!stop;
  };
  const showFirstStop = useEffectEvent(() => {
    if (stopIndex !== null && choose(stopIndex)) hold(stopIndex);
  });
  const isShown = !!day;
  useEffect(() => {
    if (isShown && stopIndex !== null) return clock.after(ROWS_SETTLE_MS, showFirstStop);
  }, [isShown, stopIndex]);

  const page: DayPage | null = day &&
    place && {
      day,
      trip,
      tripId: address.id,
      tripType: address.type,
      shareToken: address.shareToken ?? null,
      canEdit: mayEditDay(day, trip, address.type, user?.id),
      offline,
      problem,
      reload,
      place,
      postPlan,
      isWide,
      selected,
      select,
      stopsOpen,
      setStopsOpen,
      showStop,
      showOnMap(index) {
        choose(index);
        if (!isWide) scroll.toTop();
      },
      placeStop,
      openDay,
    };
  return { ...state, page, scroll };
}
