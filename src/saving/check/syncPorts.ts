/*
 * Binds the check to the app's real session, network, stores and downloads in one plain object.
 * `createReadinessSync` and `followEndedDownloads` reach these through their argument, which lets
 * the test hand in scripted ones. The members that hear of changes take a listener, and the sync
 * keeps what they answer to end the listening again.
 */
import { maybeAutoDownloadAssistant } from '@/assistant/autoDownload';
import { modelManager } from '@/assistant/modelManager';
import { maybeStartQueuedAssistant } from '@/assistant/wifiQueue';
import { session } from '@/core/session/session';
import { onLocaleChange } from '@/core/texts/texts';
import { appState } from '@/platform/app/appState';
import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';
import { pollPendingSystemSpeechPacks } from '@/hearing/capability/speechPacks';
import { onTripChanged } from '@/trips/open/changedTrips';
import { onNewTrip } from '@/trips/open/newTrips';

import { initDownloadCenter } from '../center/downloadCenter';
import {
  acknowledgeTripDownload,
  getAllTripDownloads,
  subscribeToDownloads,
} from '../download/tripDownloads';
import { maybePostNotice } from '../ready/readinessNotices';
import { getReadiness, refreshReadiness, subscribeToReadiness } from '../ready/tripReadiness';
import { armReadinessReminders } from '../reminders/readinessReminders';
import { subscribeToRemindersEnabled } from '../reminders/remindersSwitch';
import { downloadForOffline } from '../run/offlineRuns';
import { readinessGaps } from './readinessGaps';
import { reportDownloadFailure } from './reportDownloadFailure';

/** What the check of the next trip reads, drives and hears. It keeps nothing of all this itself. */
export const syncPorts = {
  clock,
  appState,
  network,
  session: {
    // `null` means that nobody is signed in. The sync compares this id before and after a wait to
    // see whether the user is still the same.
    userId: (): number | null => session.store.getState().user?.id ?? null,
    // May be called while the id stays the same; the sync compares ids before it looks anew.
    onChange: (listener: () => void) => session.onChanged(listener),
  },
  startCenter: initDownloadCenter,
  readiness: {
    refresh: refreshReadiness,
    // Asked for anew at each call, since the sync has to see what `refresh` brought.
    trips: () => getReadiness().trips,
    onChange: subscribeToReadiness,
  },
  onTripChanged,
  onNewTrip,
  onLocaleChange,
  gaps: readinessGaps,
  postNotice: maybePostNotice,
  reminders: { arm: armReadinessReminders, onSwitch: subscribeToRemindersEnabled },
  downloads: {
    all: getAllTripDownloads,
    take: acknowledgeTripDownload,
    onChange: subscribeToDownloads,
    save: downloadForOffline,
  },
  assistant: {
    state: modelManager.getState,
    onChange: modelManager.onStateChange,
    startQueued: maybeStartQueuedAssistant,
    startFor: maybeAutoDownloadAssistant,
  },
  lookForSpeechPacks: pollPendingSystemSpeechPacks,
  report: reportDownloadFailure,
};

/**
 * Taken from the object itself, so a changed signature behind a port shows up as a type error
 * where the sync uses it.
 */
export type SyncPorts = typeof syncPorts;
