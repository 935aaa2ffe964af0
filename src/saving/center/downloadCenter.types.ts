import type { AssistantModel } from '@/assistant/assistantModels';
import type { DownloadErrorKind, SpaceNeeded } from '@/core/downloads/downloadError';
import type { TripKind } from '@/records/trip';
import type { languageSupport } from '@/languages/languageSupport';

import type { CopyPart } from '@/trips/copies/tripBundle';

import type { DownloadStage } from '../download/tripDownload.types';

export type LanguageSupportSummary = ReturnType<typeof languageSupport.summary>;

/**
 * - `stopped`: by itself, and it can go on
 * - `paused`: by the traveller
 * - `failed`: it has to begin anew
 * - `stale`: saved, and the trip has changed since
 * - `missing`: not on the phone, and it would be good to have
 */
export type DownloadStatus =
  'running' | 'stopped' | 'paused' | 'failed' | 'stale' | 'missing' | 'ready';

/** One download, as the traveller sees it. */
export interface DownloadCenterItem extends SpaceNeeded {
  /** Of a trip "trip:" and its `tripKey`, else the kind. */
  id: string;
  kind: 'trip' | 'assistant' | 'language';
  status: DownloadStatus;
  /** Empty for a trip without a name, and for the languages. */
  name: string;
  /** In whole percent. */
  progress?: number;
  bytesTotal?: number;
  bytesDone?: number;
  errorKind?: DownloadErrorKind;
  error?: string;

  /** From here on of trips. */
  tripId?: number;
  tripType?: TripKind;
  userId?: number | null;
  stage?: DownloadStage;
  /** Waits behind another trip. */
  queued?: true;
  /** The app ended under it. */
  interrupted?: boolean;
  /** Until it begins; 0 while it is under way. */
  daysUntil?: number;
  dayCount?: number;
  /** What its copy has come without. */
  lacks?: readonly CopyPart[];

  model?: AssistantModel;
  /** It rests until the phone is on Wi-Fi. */
  waitsForWifi?: boolean;
  languageSupport?: LanguageSupportSummary;
}

export interface DownloadCenterSnapshot {
  items: readonly DownloadCenterItem[];
  /** Stopped and failed ones, and trips to be saved. */
  attentionCount: number;
  runningCount: number;
  /** Stopped and paused ones. */
  resumableCount: number;
}

/** What tells of one kind of downloads, and carries out what the traveller asks of them. */
export interface DownloadSource {
  /** Ends when it knows what there is. Later news come through `changed`. */
  start(changed: () => void): Promise<unknown>;
  items(): DownloadCenterItem[];
  resume(item: DownloadCenterItem): Promise<unknown> | undefined;
  cancel(item: DownloadCenterItem): Promise<void>;
}
