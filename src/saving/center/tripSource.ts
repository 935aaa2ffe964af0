/*
 * Connects trips to the download center: lists them through `tripRows`, and turns resume and
 * cancel into calls on the trip's download or offline run. `tripOf` first makes the address for
 * each of these calls. `isOwn` is shared: `recogniseOwn` replaces it at the start and whenever the
 * user changes, and `items` reads it at each call.
 */
import { session } from '@/core/session/session';
import type { KnownTrip } from '@/records/tripAddress';
import { copiesOf } from '@/trips/copies/copiesOf';
import { tripCache } from '@/trips/copies/tripCache';

import { loadDownloadJournal, subscribeToDownloadJournal } from '../download/downloadJournal';
import { cleanUpOfflineStoreOnce } from '../download/storeEviction';
import {
  cancelTripDownload,
  discardTripDownload,
  resumeTripDownload,
  startTripDownload,
  subscribeToDownloads,
} from '../download/tripDownloads';
import { subscribeToNotices } from '../ready/readinessNotices';
import { subscribeToReadiness } from '../ready/tripReadiness';
import {
  forgetOfflineRun,
  resumeOfflineDownload,
  subscribeToOfflineRuns,
} from '../run/offlineRuns';
import type { DownloadCenterItem, DownloadSource } from './downloadCenter.types';
import { tripRows } from './tripRows';

export type SavableTrip = Pick<DownloadCenterItem, 'tripId' | 'tripType' | 'userId'> & {
  name?: string;
};

/**
 * Null without an id or a type. For a `user_trip` the present user's id replaces that of the item;
 * other types, or nobody signed in, keep the item's.
 */
function tripOf({ tripId, tripType, userId }: SavableTrip): KnownTrip | null {
  if (!tripId || !tripType) return null;
  // The guest who began it may have an account now.
  const owner = tripType === 'user_trip' ? session.store.getState().user?.id : null;
  return { id: tripId, type: tripType, userId: owner ?? userId };
}

/** Saves a trip, or brings its copy up to date. */
export function saveTrip(item: SavableTrip) {
  const trip = tripOf(item);
  return trip ? startTripDownload(trip, { tripName: item.name || undefined }) : undefined;
}

/** An account's downloads stay on the phone while a guest uses it. */
let isOwn: Awaited<ReturnType<typeof copiesOf>> = () => true;

async function recogniseOwn(): Promise<void> {
  const userId = session.store.getState().user?.id;
  // Without a user every trip counts as own. Until `copiesOf` has answered, the former test stays
  // in force.
  isOwn = userId ? await copiesOf(userId) : () => true;
}

export const tripSource: DownloadSource = {
  async start(changed) {
    // Neither of these two is waited for, so they do not hold up the list.
    void cleanUpOfflineStoreOnce();
    void tripCache.migrateLegacyBundles();
    // Subscribed before the journal is loaded, so that no news from the loading is missed.
    subscribeToDownloads(changed);
    subscribeToDownloadJournal(changed);
    subscribeToReadiness(changed);
    subscribeToNotices(changed);
    subscribeToOfflineRuns(changed);
    // `changed` has to come after the new `isOwn`, or the list would be built by the former user's
    // test.
    session.onUserChanged(() => void recogniseOwn().then(changed));
    await Promise.all([loadDownloadJournal(), recogniseOwn()]);
  },

  // Ownership is asked of `user_trip` entries only.
  items: () =>
    tripRows(({ tripId: id, tripType, userId }) =>
      tripType === 'user_trip' ? isOwn({ id, user_id: userId }) : true,
    ),

  resume(item) {
    const trip = tripOf(item);
    if (trip && item.status === 'paused') return resumeOfflineDownload(trip);
    // With no download to take up again, the trip is saved from the start.
    return trip ? (resumeTripDownload(trip) ?? saveTrip(item)) : undefined;
  },

  async cancel(item) {
    const trip = tripOf(item);
    if (!trip) return;
    if (item.status === 'running') return cancelTripDownload(trip);
    // The run has to go as well, or it would bring the paused row back.
    if (item.status === 'paused') forgetOfflineRun(trip);
    await discardTripDownload(trip);
  },
};
