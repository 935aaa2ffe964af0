import { files } from '@/platform/files/files';

import { DownloadError, type DownloadErrorKind } from './downloadError';

const MIB = 1_048_576;

/** What stays free on the phone beside every download. */
export const STORAGE_HEADROOM_BYTES = 100 * MIB;

interface FreeSpace {
  ok: boolean;
  bytesNeeded: number;
  /** Null when the phone doesn't say it, which never stops a download. */
  bytesFree: number | null;
}

export async function getFreeBytes(): Promise<number | null> {
  const free = await files.freeSpace().catch(() => null);
  return free !== null && Number.isFinite(free) && free >= 0 ? free : null;
}

export async function checkFreeSpace(bytes: number): Promise<FreeSpace> {
  const bytesNeeded = Math.max(0, Math.round(bytes)) + STORAGE_HEADROOM_BYTES;
  const bytesFree = await getFreeBytes();
  return { ok: bytesFree === null || bytesFree >= bytesNeeded, bytesNeeded, bytesFree };
}

export async function assertFreeSpace(bytes: number): Promise<void> {
  const { ok, bytesNeeded, bytesFree } = await checkFreeSpace(bytes);
  if (!ok)
    throw new DownloadError('storage', 'Not enough free storage for this download', {
      bytesNeeded,
      bytesFree: bytesFree ?? undefined,
    });
}

/** The app's store is also full when the whole phone is, and then that is what helps to know. */
export async function refineOfflineStoreKind(kind: DownloadErrorKind): Promise<DownloadErrorKind> {
  if (kind !== 'offlineStore') return kind;
  const free = await getFreeBytes();
  return free !== null && free < STORAGE_HEADROOM_BYTES ? 'storage' : kind;
}

export function estimateTripDownloadBytes(days: number | null | undefined): number {
  const counted = Math.min(30, Math.max(1, Math.round(days ?? 5)));
  return (30 + 15 * counted) * MIB;
}
