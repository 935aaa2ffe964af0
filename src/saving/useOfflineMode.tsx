import { useIsFocused, useNavigation } from 'expo-router';
import { useEffect, useRef, useState } from 'react';

import { sameUser } from '@/core/session/sameUser';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { useStore } from '@/core/tools/useStore';
import { dialog } from '@/core/ui/dialog';
import { lateView } from '@/core/ui/lateView';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { acknowledgeTripDownload, removeSavedTrip } from './download/tripDownloads';
import { recentTrips } from '@/trips/open/recentTrips';
import { tripPath } from '@/trips/facts/tripPath';
import type { KnownTrip } from '@/records/tripAddress';

import { offlineStatusOf } from './offlineState';
import { offlineTexts } from './offlineTexts';
import { ownTripOf } from './ownTripOf';
import { reportDownload, reportRefusal } from './reportDownload';
import type { OfflineDownloadRequest, OfflineTrip } from './run/offlineRuns';
import { savedCopy } from './savedCopy';
import { useEnsureAccount } from '@/account/signIn/useEnsureAccount';
import { router } from '@/core/ui/router';
import { useTripDownload } from './useTripDownload';

const OfflineSheets = lateView(() =>
  import('./sheets/OfflineSheets').then((file) => file.OfflineSheets),
);

interface Options extends Pick<OfflineTrip, 'name' | 'dayCount' | 'to_date' | 'country_codes'> {
  /** When the trip last changed, as the backend says. */
  serverUpdatedAt?: string | null;
}

const { t } = offlineTexts;

/** With the assistant and the languages that a run may fetch: nothing for the first look at a trip. */
const runs = () => import('./run/offlineRuns');

/** The switch that keeps a trip on the phone. Another trip needs another `key`. */
export function useOfflineMode(trip: KnownTrip, { serverUpdatedAt, ...about }: Options = {}) {
  const { id, type } = trip;
  const [saved] = useState(() => savedCopy({ id, type }));
  const { isOfflineMode, copy } = useStore(saved.store);
  const { online } = useNetworkState();
  const { entry, isFinished, isDownloading, unfinished } = useTripDownload(trip);
  const ensureAccount = useEnsureAccount();
  const navigation = useNavigation();
  const isInFront = useIsFocused();
  const isWatched = useRef(false);
  const flight = useSingleFlight();
  const [sheet, setSheet] = useState<{ kind: 'copy' | 'save'; open: boolean } | null>(null);
  const show = (kind: 'copy' | 'save') => setSheet({ kind, open: true });
  const isOpen = !!sheet?.open;
  const close = () => setSheet((now) => now && { ...now, open: false });

  useEffect(() => saved.watch(), [saved]);
  useEffect(() => {
    if (isDownloading) isWatched.current = isInFront;
    if (!isFinished || !isInFront) return;
    // An open sheet says it by itself.
    if (isOpen) acknowledgeTripDownload({ id, type });
    reportDownload({ id, type }, { isLate: !isWatched.current })
      // Map and ways have arrived since the copy was written.
      .then(() => saved.look())
      .catch((error) => console.warn('[useOfflineMode] Error enabling offline mode:', error));
  }, [isDownloading, isFinished, isInFront, isOpen, saved, id, type]);

  async function begin(request: OfflineDownloadRequest): Promise<void> {
    const isHere = sameUser();
    // The list, which is the way to a trip without a network, knows only the traveller's own.
    const own = type === 'trip' && !copy?.cached ? await ownTripOf(id) : null;
    const { downloadForOffline } = await runs();
    if (!isHere()) return;
    if (!own) return void downloadForOffline(request);
    const { shareToken: _, ...planned } = request.trip;
    const asOwn = { ...planned, id: own.id, type: 'user_trip' as const, userId: own.user_id };
    void downloadForOffline({ ...request, trip: asOwn }).then(reportRefusal);
    recentTrips.keep(own);
    // Who has gone on to another screen stays there.
    if (navigation.isFocused()) router.replace(tripPath(own));
  }

  const update = () =>
    flight.run(async () => {
      if (!(await ensureAccount())) return;
      void (await runs()).downloadForOffline({ trip: { ...trip, ...about } });
    });

  async function toggle(): Promise<void> {
    if (isDownloading) return show(copy?.cached ? 'copy' : 'save');
    if ((await saved.look()).cached) return show('copy');
    // A wish without a copy behind it: the press means to save the trip.
    if (isOfflineMode)
      await saved
        .setOfflineMode(false)
        .catch((error) => console.warn('[useOfflineMode] Error disabling offline mode:', error));
    show('save');
  }

  async function switchMode(): Promise<void> {
    try {
      await saved.setOfflineMode(!isOfflineMode);
      close();
    } catch (error) {
      console.warn('[useOfflineMode] Error writing offline mode:', error);
      dialog.notice(t('offline.disable_error_title'), t('offline.disable_error_message'));
    }
  }

  async function remove(): Promise<void> {
    try {
      (await runs()).forgetOfflineRun(trip);
      await removeSavedTrip(trip);
      await saved.setOfflineMode(false);
      close();
    } catch (error) {
      console.warn('[useOfflineMode] Error deleting offline data:', error);
      dialog.notice(t('offline.delete_failed_title'), t('offline.delete_failed_message'));
    }
  }

  const state = {
    status: offlineStatusOf({ copy, download: entry, unfinished, serverUpdatedAt, online }),
    /** Of the download under way. */
    percent: isDownloading ? Math.round(entry?.progress.overallProgress ?? 0) : null,
    isOfflineMode,
  };
  return {
    ...state,
    /** The next sensible step: offers to save the trip, or shows what is saved. */
    toggle: () => void toggle(),
    refresh: () => void saved.look(),
    /** To be placed in the view. */
    sheet: sheet && (
      <OfflineSheets
        {...state}
        {...sheet}
        trip={{ ...trip, ...about }}
        copy={copy}
        unfinished={unfinished}
        onClose={close}
        onDownload={begin}
        onUpdate={() => void update()}
        onSwitchMode={() => void switchMode()}
        onRemove={remove}
      />
    ),
  };
}
