/*
 * Brings thrown errors and the results of trip downloads into one shape, DownloadFailure. Both
 * ways end in knownFailure, which leaves out what has no value.
 */
import { failureOf } from '@/core/client/failure';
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
  // A byte count of 0 is kept, because only undefined drops it.
  return {
    kind,
    ...(bytesNeeded !== undefined && { bytesNeeded }),
    ...(bytesFree !== undefined && { bytesFree }),
    ...(message && { message }),
  };
}

export function failureOfError(error: unknown): DownloadFailure {
  // Object() turns null and undefined into an empty object, so reading the two fields does not
  // throw for them.
  const { bytesNeeded, bytesFree } = Object(error) as Partial<DownloadFailure>;
  return knownFailure({
    kind: classifyDownloadError(error),
    bytesNeeded,
    bytesFree,
    message: failureOf(error).message ?? undefined,
  });
}

export const failureOfTrip = ({ errorKind, error, ...space }: TripDownloadResult) =>
  knownFailure({ kind: errorKind ?? classifyDownloadError(error), message: error, ...space });
