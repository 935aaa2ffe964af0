import { router, useIsFocused, useNavigation } from 'expo-router';
import { useEffect, useRef, useState } from 'react';

import { sameUser } from '@/core/session/sameUser';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { useStore } from '@/core/tools/useStore';
import { dialog } from '@/core/ui/dialog';
import { lateView } from '@/core/ui/lateView';
import { cancelTripDownload, removeSavedTrip, startTripDownload } from './download/tripDownloads';
import { recentTrips } from '@/trips/open/recentTrips';
import { tripPath } from '@/trips/facts/tripPath';
import type { KnownTrip } from '@/records/tripAddress';

import { offlineStatusOf } from './offlineState';
import { offlineTexts } from './offlineTexts';
import { ownTripOf } from './ownTripOf';
import { reportDownload } from './reportDownload';
import { savedCopy } from './savedCopy';
import { useEnsureAccount } from '@/account/signIn/useEnsureAccount';
import { useTripDownload } from './useTripDownload';

const OfflineSheets = lateView(() => import('./OfflineSheets').then((file) => file.OfflineSheets));

interface Options {
  /** Of the trip, for the traveller. */
  name?: string | null;
  /** When the trip last changed, as the backend says. */
  serverUpdatedAt?: string | null;
  /** Off where `toggle` starts the download at once, without a sheet that offers it. */
  asks?: boolean;
}

const { t } = offlineTexts;

/** The switch that keeps a trip on the phone. Another trip needs another `key`. */
export function useOfflineMode(
  trip: KnownTrip,
  { name, serverUpdatedAt, asks = true }: Options = {},
) {
  const { id, type } = trip;
  const [saved] = useState(() => savedCopy({ id, type }));
  const { isOfflineMode, copy } = useStore(saved.store);
  const { entry, isFinished, isDownloading, unfinished } = useTripDownload(trip);
  const ensureAccount = useEnsureAccount();
  const navigation = useNavigation();
  const isInFront = useIsFocused();
  const isWatched = useRef(false);
  const flight = useSingleFlight();
  const [isStarting, setStarting] = useState(false);
  const [sheet, setSheet] = useState<{ kind: 'copy' | 'save'; open: boolean } | null>(null);
  const show = (kind: 'copy' | 'save') => setSheet({ kind, open: true });
  const close = () => setSheet((now) => now && { ...now, open: false });

  useEffect(() => saved.watch(), [saved]);
  useEffect(() => {
    if (isDownloading) isWatched.current = isInFront;
    if (!isFinished || !isInFront) return;
    const isSaved = entry?.status === 'complete';
    reportDownload({ id, type }, { isLate: !isWatched.current })
      .then(() => {
        if (isSaved) close();
        // Map and ways have arrived since the copy was written.
        return saved.look();
      })
      .catch((error) => console.warn('[useOfflineMode] Error enabling offline mode:', error));
  }, [isDownloading, isFinished, isInFront, entry?.status, saved, id, type]);

  async function start(incrementalUpdate: boolean): Promise<void> {
    if (!(await ensureAccount())) return;
    const isHere = sameUser();
    const tripName = name ?? undefined;
    // The list, which is the way to a trip without a network, knows only the traveller's own.
    const own = type === 'trip' && !copy?.cached ? await ownTripOf(id) : null;
    if (!isHere()) return;
    if (!own) return void startTripDownload(trip, { tripName, incrementalUpdate });
    void startTripDownload({ id: own.id, type: 'user_trip', userId: own.user_id }, { tripName });
    recentTrips.keep(own);
    // Who has gone on to another screen stays there.
    if (navigation.isFocused()) router.replace(tripPath(own));
  }

  const download = (incrementalUpdate: boolean) =>
    flight.run(async () => {
      setStarting(true);
      await start(incrementalUpdate);
      setStarting(false);
    });

  async function toggle(): Promise<void> {
    if (isDownloading) return show(copy?.cached ? 'copy' : 'save');
    if ((await saved.look()).cached) return show('copy');
    // A wish without a copy behind it: the press means to save the trip.
    if (isOfflineMode)
      await saved
        .setOfflineMode(false)
        .catch((error) => console.warn('[useOfflineMode] Error disabling offline mode:', error));
    if (asks) show('save');
    else await download(false);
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
      await removeSavedTrip(trip);
      await saved.setOfflineMode(false);
      close();
    } catch (error) {
      console.warn('[useOfflineMode] Error deleting offline data:', error);
      dialog.notice(t('offline.delete_failed_title'), t('offline.delete_failed_message'));
    }
  }

  const state = {
    status: offlineStatusOf({ copy, download: entry, unfinished, serverUpdatedAt }),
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
        trip={trip}
        name={name}
        copy={copy}
        unfinished={unfinished}
        isStarting={isStarting}
        onClose={close}
        onSave={() => void download(false)}
        onUpdate={() => void download(true)}
        onCancel={() => cancelTripDownload(trip)}
        onSwitchMode={() => void switchMode()}
        onRemove={remove}
      />
    ),
  };
}
