import type { DownloadErrorKind, SpaceNeeded } from '@/core/downloads/downloadError';
import type { LargeFile } from '@/core/downloads/largeFiles.types';

/** Why a download has failed. */
export interface ModelError extends SpaceNeeded {
  kind: DownloadErrorKind;
}

/** How far a model has come on its way to the phone. */
export interface ModelState {
  /** "missing" may also be one whose download was interrupted: then there is some `progress`. */
  status: 'missing' | 'downloading' | 'paused' | 'ready' | 'error';
  /** How much of it has arrived, from 0 to 1. */
  progress: number;
  /** Its download rests until the phone is on Wi-Fi. */
  waitsForWifi?: boolean;
  error?: ModelError;
}

/** What is downloaded and removed as one: an assistant, some voices, what hears or reads a language. */
export interface Model<Id extends string = string> {
  id: Id;
  /** As the log calls it. */
  name: string;
  /** Several models may need the same file. */
  files: readonly LargeFile[];
  /** Where nothing of other models lies. It goes with the model. */
  folder?: string;
  /** For a model that is made of its files, once they have arrived. */
  making?: {
    isMade(): Promise<boolean>;
    /** `check` ends it by failing when the download was stopped. */
    make(check: () => void): Promise<void>;
    /** The room that it takes beside the files. */
    bytes: number;
  };
}

/** What is kept for the next start. */
export interface Kept<Id extends string> {
  get(): Promise<readonly Id[] | null>;
  set(ids: readonly Id[]): Promise<void>;
}

export interface DownloadOptions {
  /** Room to leave for what is downloaded after this. */
  reserveBytes?: number;
  /** It goes on where it may cost something. By default that's so when it is asked for there. */
  overMobile?: boolean;
  /** The traveller wants it, and so also what was paused. */
  resume?: boolean;
}
