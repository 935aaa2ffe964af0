import { failureOf, PHONE_FULL, STORE_FULL } from '../client/failure';

const KINDS = ['storage', 'offlineStore', 'network', 'timeout', 'auth', 'busy', 'unknown'] as const;

/** "offlineStore" is the app's own store, "storage" the whole phone. */
export type DownloadErrorKind = (typeof KINDS)[number];

export interface SpaceNeeded {
  bytesNeeded?: number;
  bytesFree?: number;
}

/** How every download of the app says that it failed. */
export class DownloadError extends Error implements SpaceNeeded {
  override name = 'DownloadError';
  readonly bytesNeeded?: number;
  readonly bytesFree?: number;

  constructor(
    readonly kind: DownloadErrorKind,
    message: string,
    { bytesNeeded, bytesFree }: SpaceNeeded = {},
  ) {
    super(message);
    this.bytesNeeded = bytesNeeded;
    this.bytesFree = bytesFree;
  }
}

export const isDownloadErrorKind = (value: unknown): value is DownloadErrorKind =>
  KINDS.includes(value as DownloadErrorKind);

/** Likely gone when it is tried again. */
export const isTransientKind = (kind: unknown): boolean => kind === 'network' || kind === 'timeout';

export const isOutOfRoomKind = (kind: unknown): boolean =>
  kind === 'storage' || kind === 'offlineStore';

// In this order: "database or disk is full" speaks of the store, not of the phone.
const WORDS: [DownloadErrorKind, RegExp][] = [
  ['offlineStore', STORE_FULL],
  ['storage', PHONE_FULL],
  ['auth', /requires authentication|unauthori[sz]ed|\b401\b|\b403\b/i],
];

export function classifyDownloadError(error: unknown): DownloadErrorKind {
  if (!error) return 'unknown';
  const { kind, message } = error as { kind?: unknown; message?: unknown };
  if (isDownloadErrorKind(kind)) return kind;
  const text = String(message || error);
  const named = WORDS.find(([, words]) => words.test(text))?.[0];
  if (named) return named;
  const { kind: reason, status } = failureOf(error);
  if (status === 401 || status === 403) return 'auth';
  return reason === 'network' || reason === 'timeout' ? reason : 'unknown';
}
