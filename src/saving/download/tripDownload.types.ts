import type { Ability } from '@/languages/languageNeeds';
import type { CopyPart, StyledAvatar } from '@/trips/copies/tripBundle';
import type { DownloadErrorKind } from '@/core/downloads/downloadError';

export type DownloadStage = 'trip' | 'days' | 'details' | 'images' | 'map';

export interface TripDownloadProgress {
  stage: DownloadStage;
  /** From 0 to 100, like the overall one. */
  stageProgress: number;
  overallProgress: number;
  currentItem?: string;
}

export interface TripDownloadOptions {
  downloadImages?: boolean;
  downloadMap?: boolean;
  downloadDetails?: boolean;
  /** Reuses what an earlier download has saved. */
  incrementalUpdate?: boolean;
  styledAvatars?: StyledAvatar[];
  signal?: AbortSignal;
  /** Whether the signal ends it only for now: what has arrived is kept. */
  isPaused?: () => boolean;
  onProgress?: (progress: TripDownloadProgress) => void;
  /** What to make possible in the languages of the trip without a network. */
  languageParts?: Ability[];
  userLanguage?: string;
}

export interface TripDownloadResult {
  success: boolean;
  /** A copy was there before. */
  isUpdate?: boolean;
  tripName: string;
  region: string;
  /** Everything that the trip takes on the phone, in bytes. */
  totalSize: number;
  downloadedAt: number;
  dayCount: number;
  destinationCount: number;
  imageCount: number;
  /** What the trip was saved without. */
  incomplete?: (CopyPart | 'streets')[];
  cancelled?: boolean;
  /** For the traveller. */
  error?: string;
  errorKind?: DownloadErrorKind;
  bytesNeeded?: number;
  bytesFree?: number;
}
