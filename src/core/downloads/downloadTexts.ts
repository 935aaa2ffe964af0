/*
 * Words a download's size and its failure for the screen. The failure text takes the most precise
 * sentence its data allows and has its byte counts worded by the size formatter.
 */
import { formatNumber } from '../texts/format';
import { getCurrentLocale } from '../texts/texts';
import type { DownloadErrorKind, SpaceNeeded } from './downloadError';
import { storeTexts } from './storeTexts';

const MIB = 1_048_576;

const FRENCH_UNITS = { MB: 'Mo', GB: 'Go' };

/** The size of a download for people, such as "45 MB" or "1.5 GB". */
export function formatDownloadBytes(bytes: number, locale = getCurrentLocale()): string {
  const mib = bytes > 0 && Number.isFinite(bytes) ? bytes / MIB : 0;
  // 1,610,612,736 bytes are 1536 MiB, which is 1024 or more and so becomes 1.5 GB.
  const [size, unit] = mib >= 1024 ? ([mib / 1024, 'GB'] as const) : ([mib, 'MB'] as const);
  // Zero and sizes from 10 up lose their decimals. Those between keep one and show at least 0.1,
  // so a single byte doesn't read as nothing.
  const isWhole = !size || size >= 10;
  const shown = isWhole ? Math.round(size) : Math.max(0.1, size);
  if (locale === 'en') return `${shown.toFixed(isWhole ? 0 : 1)} ${unit}`;
  const named = locale === 'fr' ? FRENCH_UNITS[unit] : unit;
  return `${formatNumber(locale, shown, isWhole ? 0 : 1)}\u00a0${named}`;
}

type DownloadFailure = SpaceNeeded & { kind?: DownloadErrorKind | null; message?: string | null };

const KEYS = {
  storage: 'downloadCenter.error_storage',
  offlineStore: 'downloadCenter.error_offline_store',
  network: 'downloadCenter.error_network',
  timeout: 'downloadCenter.error_timeout',
  auth: 'downloadCenter.error_auth',
  busy: 'downloadCenter.error_busy',
} as const satisfies Partial<Record<DownloadErrorKind, keyof typeof storeTexts.rows>>;

/** What to tell the traveller about a download that failed. */
export function describeDownloadError(failure: DownloadFailure): string {
  const { kind, bytesNeeded, bytesFree, message } = failure;
  // No free bytes at all is still a known amount, hence the check against null and not for truth.
  if (kind === 'storage' && bytesNeeded && bytesFree != null)
    return storeTexts.t('downloadCenter.error_storage_detail', {
      needed: formatDownloadBytes(bytesNeeded),
      free: formatDownloadBytes(bytesFree),
    });
  if (kind && kind !== 'unknown' && Object.hasOwn(KEYS, kind)) return storeTexts.t(KEYS[kind]);
  return message || storeTexts.t('downloadCenter.error_unknown');
}
