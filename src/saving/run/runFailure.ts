import { classifyDownloadError } from '@/core/downloads/downloadError';

import type { TripDownloadResult } from '../download/tripDownload.types';
import type { DownloadFailure } from './offlineRun.types';

/** Only what is known: an absent field must not hide another source's. */
export function knownFailure({
  kind,
  bytesNeeded,
  bytesFree,
  message,
}: DownloadFailure): DownloadFailure {
  return {
    kind,
    ...(bytesNeeded !== undefined && { bytesNeeded }),
    ...(bytesFree !== undefined && { bytesFree }),
    ...(message && { message }),
  };
}

/** A thrown error's own words are for the traveller only when nothing better is known. */
export function failureOfError(error: unknown): DownloadFailure {
  const kind = classifyDownloadError(error);
  const { bytesNeeded, bytesFree, message } = Object(error) as Partial<DownloadFailure>;
  return knownFailure({
    kind,
    bytesNeeded,
    bytesFree,
    message: kind === 'unknown' ? message : undefined,
  });
}

export const failureOfTrip = ({ errorKind, error, ...space }: TripDownloadResult) =>
  knownFailure({ kind: errorKind ?? classifyDownloadError(error), message: error, ...space });
