import { useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { useShown } from '@/core/client/useShown';
import { sameUser } from '@/core/session/sameUser';
import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { clock } from '@/platform/clock/clock';
import { dialog } from '@/core/ui/dialog';
import { useOnReturn } from '@/core/ui/useOnReturn';
import type { Trip, TripListItem } from '@/records/trip';
import { tripsInPlanning } from '@/plan/run/tripsInPlanning';
import { useTripsInPlanning } from '@/plan/run/useTripsInPlanning';
import { onTripChanged } from '@/trips/open/changedTrips';
import { sharingNews } from '@/sharing/setTripPublic';
import { getAllTripDownloads, subscribeToDownloads } from '@/saving/download/tripDownloads';
import { tripCache } from '@/trips/copies/tripCache';
import { localToday } from '@/trips/facts/tripDates';
import { formatCompactDateRange } from '@/trips/words/formatCompactDateRange';

import { listTexts } from './listTexts';
import { deleteTrip, pinTrip } from './tripChanges';
import { createTripList } from './tripList';
import { sortTripsPinnedFirst } from './tripSections';
import { withChanges } from './withChanges';

/** A screen slides in faster than this; loading meanwhile would make it stutter. */
const SLIDE_MS = 300;

/** The traveller's trips, for as long as their screen lives. Another user needs another one. */
export function useMyTrips(userId: number, onDeleted?: (tripId: number) => void) {
  const t = useTexts(listTexts, commonTexts);
  const [list] = useState(() => createTripList(userId));
  const [isHere] = useState(sameUser);
  const state = useStore(list.store);
  // A guest's session is renewed now and then; a list that it was refused for comes with the next.
  const { token, user } = useAuth();
  const currency = user?.preferred_currency;
  const locale = useLocale();

  useEffect(() => void list.load(), [list, token, currency, locale]);
  useEffect(() => list.followNetwork(), [list]);
  useEffect(() => list.stop, [list]);
  useEffect(() => onTripChanged(() => void list.load()), [list]);
  useEffect(() => tripsInPlanning.onPlanned(list.load), [list]);
  useEffect(
    () =>
      sharingNews.listen(({ tripId, sharing }) =>
        list.change((trips) =>
          trips.map((trip) => (trip.id === tripId ? { ...trip, ...sharing } : trip)),
        ),
      ),
    [list],
  );

  useShown(state.trips, !useIsFocused());
  // Another phone may have changed or deleted a trip meanwhile.
  useOnReturn(() => void clock.after(SLIDE_MS, () => void list.load()));

  const downloads = useStore({ subscribe: subscribeToDownloads, getState: getAllTripDownloads });
  useEffect(() => tripCache.onChange((trip) => void list.lookAtCopies(trip)), [list]);

  const [pinning, setPinning] = useState<readonly number[]>([]);

  function tell(key: 'my_trips.pin_error' | 'my_trips.delete_error', error: unknown): void {
    if (!isHere()) return;
    dialog.notice(t('common.error'), t(key, { error: getNetworkErrorMessage(error) }));
    // It may have happened all the same, and only the answer was lost.
    void list.load();
  }

  /** Answers whether the trip is pinned now; null when that failed. */
  async function pin({ id, pinned: before }: TripListItem): Promise<boolean | null> {
    if (pinning.includes(id)) return null;
    setPinning((busy) => [...busy, id]);
    let pinned: boolean | null = null;
    try {
      const changed = { pinned: await pinTrip({ id, type: 'user_trip', userId }, !before) };
      pinned = changed.pinned;
      const today = localToday();
      list.change((trips) =>
        sortTripsPinnedFirst(
          trips.map((trip) => (trip.id === id ? { ...trip, ...changed } : trip)),
          today,
          id,
        ),
      );
    } catch (error) {
      tell('my_trips.pin_error', error);
    }
    setPinning((busy) => busy.filter((other) => other !== id));
    return pinned;
  }

  async function removeNow({ id }: TripListItem): Promise<void> {
    try {
      await deleteTrip({ id, type: 'user_trip', userId });
    } catch (error) {
      return tell('my_trips.delete_error', error);
    }
    list.change((trips) => trips.filter((trip) => trip.id !== id));
    onDeleted?.(id);
    void list.load();
  }

  /** Copies of a trip have its name. */
  const remove = (trip: TripListItem): void =>
    dialog.ask({
      title: t('common.delete'),
      message: [
        [trip.name, formatCompactDateRange(trip.from_date, trip.to_date, locale)]
          .filter(Boolean)
          .join('\n'),
        t('my_trips.delete_confirm'),
      ].join('\n\n'),
      buttons: [
        { text: t('common.cancel'), style: 'cancel' },
        {
          text: t('common.delete'),
          style: 'destructive',
          onPress: () => void removeNow(trip),
        },
      ],
    });

  const update = (id: number, changed: Trip): void =>
    list.change((trips) =>
      trips.map((trip) => (trip.id === id ? withChanges(trip, changed) : trip)),
    );

  return {
    ...state,
    planning: useTripsInPlanning(),
    pinning,
    downloads,
    pin,
    remove,
    update,
    load: list.load,
    retry: list.retry,
    loadMore: list.loadMore,
    see: list.see,
  };
}
