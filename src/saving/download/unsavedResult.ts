/*
 * Gives a full result from the few fields that differ: outcome is spread last, so what it holds
 * replaces the defaults above it.
 */
import type { TripDownloadResult } from './tripDownload.types';

/** The outcome of a download that saved nothing. */
export const unsavedResult = (
  downloadedAt: number,
  outcome: Partial<TripDownloadResult>,
): TripDownloadResult => ({
  success: false,
  tripName: '',
  region: '',
  totalSize: 0,
  downloadedAt,
  dayCount: 0,
  destinationCount: 0,
  imageCount: 0,
  ...outcome,
});

export const CANCELLED = { cancelled: true, error: 'Download cancelled' } as const;
