import type { AssistantModel } from '@/assistant/assistantModels';
import type { DownloadErrorKind, SpaceNeeded } from '@/core/downloads/downloadError';
import type { KnownTrip } from '@/records/tripAddress';
import type { Ability } from '@/languages/languageNeeds';

/** A trip as it is saved: its address, and what says how much there is to fetch. */
export interface OfflineTrip extends KnownTrip {
  name?: string | null;
  dayCount?: number | null;
  to_date?: string | null;
  country_codes?: string[] | null;
  /** Its copy, as far as the caller knows. */
  offline?: 'saved' | 'stale' | 'missing';
}

/** What one press saves, in the order in which it comes. */
export const RUN_PARTS = ['trip', 'assistant', 'photo', 'voice'] as const;
export type RunPart = (typeof RUN_PARTS)[number];
export const LANGUAGE_PARTS = ['photo', 'voice'] as const satisfies readonly Ability[];

export interface OfflineDownloadRequest {
  trip: OfflineTrip;
  /** Unless it is false. */
  includeTrip?: boolean;
  includeAssistant?: boolean;
  /** Else the one that suits the phone. */
  assistantModel?: AssistantModel | null;
  languageParts?: readonly Ability[];
  /** Else those of the trip and the traveller. */
  languages?: readonly string[];
  /** As the traveller was told. */
  bytes?: Partial<Record<RunPart, number>>;
}

export interface DownloadFailure extends SpaceNeeded {
  kind: DownloadErrorKind;
  /** Where the kind doesn't say enough. */
  message?: string;
}

export type RunPartState = 'waiting' | 'running' | 'done' | 'failed' | 'cancelled';

/** How one press goes. Every change makes a new object. */
export interface OfflineRun {
  key: string;
  status: 'running' | 'paused' | 'finished';
  parts: readonly RunPart[];
  state: Partial<Record<RunPart, RunPartState>>;
  /** What comes next is large, and the phone has left Wi-Fi. */
  waitsForWifi?: boolean;
  errors: Partial<Record<RunPart, DownloadFailure>>;
  bytes: Partial<Record<RunPart, number>>;
  partLanguages: Partial<Record<Ability, readonly string[]>>;
  request: OfflineDownloadRequest;
  /** Of all of it, such as too little room. */
  error?: DownloadFailure;
}
