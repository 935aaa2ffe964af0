/*
 * Turns a trip's offline status into a text key and lets the caller's translate function word it;
 * the percentage goes along with every key and is 0 when it is null.
 */
import type { TextParameters } from '@/core/texts/texts';

import type { OfflineStatus } from './offlineState';
import type { offlineTexts } from './offlineTexts';

type Key = keyof typeof offlineTexts.rows;
type Translate = (key: Key, parameters?: TextParameters) => string;

/**
 * The Record type demands a label for each status, so a status added to the union doesn't compile
 * until it has one here.
 */
const LABELS: Record<OfflineStatus, Key> = {
  checking: 'offline.turn_on',
  unsaved: 'offline.turn_on',
  waiting: 'downloadCenter.trip_waiting',
  saving: 'offline.downloading_progress',
  stalled: 'offline.waits_for_network',
  cancelling: 'offline.cancelling',
  saved: 'offline.manage_data',
  behind: 'offline.update_available',
  unfinished: 'offline.unfinished',
};

/** A trip's offline state in a few words: the label of its switch. */
export const offlineLabel = (t: Translate, status: OfflineStatus, percent: number | null): string =>
  t(LABELS[status], { percent: percent ?? 0 });
