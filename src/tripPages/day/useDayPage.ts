import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { useStore } from '@/core/tools/useStore';
import { router } from '@/core/ui/router';
import { clock } from '@/platform/clock/clock';
import type { SelectedMarker } from '@/maps/view/mapLayer.types';
import { openPins } from '@/pins/openPins';
import { hasStuckEdit, queuedEdits } from '@/trips/edits/placeQueue';
import { endPicking, openOwnPlace, openPlaceSheet } from '@/trips/edits/placeSheet';
import { dayOfOthers } from '@/trips/facts/dayStay';
import { stopKeyOf } from '@/trips/facts/stopKey';

import type { PageFrameState } from '../frame/usePageFrame';
import { useTripPage } from '../frame/useTripPage';
import type { DayPage } from './day.types';
import type { DayAddress } from './dayAddress';
import { mayEditDay } from '@/trips/facts/mayEditDay';
import { useDay } from './useDay';
import { useDepartureAlerts } from './useDepartureAlerts';
import { useStopScroll } from './useStopScroll';

/** Stops that have just come have no place to scroll to yet. */
const ROWS_SETTLE_MS = 300;

/** Everything that the blocks of a day's page know and can do; no page until there is a day. */
export function useDayPage(
  { dayId, trip: address, stopIndex, stopKey }: DayAddress,
  frame: PageFrameState,
  onDayPress?: DayPage['openDay'],
) {
  const { user } = useAuth();
  const state = useDay(dayId, address);
  const { day, trip, place, problem, isUpdating, stopEdit } = state;
  const common = useTripPage(address, state, frame, { go: router.replace, onDayPress });
  const [selected, setSelected] = useState<SelectedMarker | null>(null);
  const [isMarkerOpen, openMarker] = useState(false);
  const isFocused = useIsFocused();
  // Who comes back from elsewhere looks at the whole day again.
  if (!isFocused && selected) setSelected(null);
  const shownId = day?.id;
  const isStuck = useStore(
    queuedEdits,
    (queued) => !!shownId && hasStuckEdit(queued, address, shownId),
  );
  useEffect(
    () => (isFocused && shownId ? () => endPicking(shownId) : undefined),
    [isFocused, shownId],
  );
  // What waited on this page doesn't open by itself on the next one.
  useEffect(() => {
    if (!shownId) return;
    return () => {
      openPlaceSheet(shownId, null);
      openPins.setState({ [shownId]: {} });
    };
  }, [shownId]);
  const [isOrdering, setOrdering] = useState(false);
  const [stopsOpen, setStopsOpen] = useState(true);
  const { placeStop, hold, toTop, settle, release } = useStopScroll(frame.scroll);

  const showStop = (index: number) => {
    if (stopsOpen) return hold(index);
    setStopsOpen(true);
    clock.after(ROWS_SETTLE_MS, () => hold(index));
  };
  const choose = (index: number) => {
    const stop = day?.destinations?.[index];
    if (stop) setSelected({ indices: [index], stops: [stop] });
    openMarker(false);
    return !!stop;
  };
  const showFirstStop = useEffectEvent(() => {
    const index =
      stopIndex ?? (day?.destinations ?? []).findIndex((stop) => stopKeyOf(stop) === stopKey);
    if (choose(index)) hold(index);
  });
  const leadsToStop = !!day && (stopIndex !== null || !!stopKey);
  useEffect(() => {
    if (leadsToStop) return clock.after(ROWS_SETTLE_MS, showFirstStop);
  }, [leadsToStop, stopIndex, stopKey]);

  const page: DayPage | null = day &&
    place && {
      ...common,
      day: common.isOwner ? day : dayOfOthers(day),
      address,
      canEdit: mayEditDay(day, trip, address.type, user?.id),
      isUpdating,
      hasStuckEdit: isStuck,
      problem,
      stopEdit,
      place,
      selected,
      select(marker) {
        setSelected(marker);
        const [stop, ...others] = marker?.stops ?? [];
        openMarker(!!marker && (others.length > 0 || !openOwnPlace({ ...common, day }, stop)));
      },
      isMarkerOpen,
      closeMarker: () => openMarker(false),
      isOrdering,
      setOrdering,
      scroll: frame.scroll,
      stopsOpen,
      setStopsOpen,
      showStop,
      showOnMap(index) {
        choose(index);
        if (!frame.isWide) toTop();
      },
      placeStop,
      toTop,
    };
  useDepartureAlerts(page);
  return { ...state, page, settle, release };
}
