import { isOnUnmeteredWifi } from '@/core/downloads/unmeteredWifi';
import { storedValue } from '@/core/tools/stored';
import { dateAfter, localToday, parseLocalDate, toLocalDateString } from '@/trips/facts/tripDates';
import { ASSISTANT_MODELS } from './assistantModels';
import { analyzeDeviceCapability } from './deviceCapability';
import { modelManager } from './modelManager';
import { statusOf } from './modelState';

const TAG = '[assistantAutoDownload]';
const AUTO_DOWNLOAD_WINDOW_DAYS = 7;

const wanted = storedValue<boolean>({
  key: 'assistant_auto_download_wifi',
  read: (value) => value === true,
});
const lastAttempt = storedValue<string>({
  key: 'assistant_auto_download_last_attempt',
  read: (value) => (typeof value === 'string' ? value : null),
});

type AutoDownloadOutcome =
  | 'disabled'
  | 'already_have'
  | 'in_progress'
  | 'no_trip_soon'
  | 'invalid_date'
  | 'device_cannot_run'
  | 'not_on_wifi'
  | 'tried_today'
  | 'started'
  | 'failed';

export const isWifiAutoDownloadEnabled = async (): Promise<boolean> =>
  (await wanted.get().catch(() => null)) ?? false;

export const setWifiAutoDownloadEnabled = (on: boolean): Promise<void> =>
  wanted.set(on).catch((error) => console.warn(`${TAG} could not save the preference:`, error));

/** Why no trip asks for an assistant now, if so. */
function refusalOf(startDate: string | null | undefined): 'no_trip_soon' | 'invalid_date' | null {
  if (!startDate) return 'no_trip_soon';
  const start = toLocalDateString(parseLocalDate(startDate));
  if (!start) return 'invalid_date';
  return start > dateAfter(localToday(), AUTO_DOWNLOAD_WINDOW_DAYS)! ? 'no_trip_soon' : null;
}

/**
 * Fetches an assistant for a trip that begins soon, for travellers who have allowed it. Tries once a
 * day, and ends with the download.
 */
export async function maybeAutoDownloadAssistant(
  startDate?: string | null,
): Promise<AutoDownloadOutcome> {
  if (!(await isWifiAutoDownloadEnabled())) return 'disabled';
  await modelManager.initialize();
  if (ASSISTANT_MODELS.some((model) => statusOf(model) === 'ready')) return 'already_have';
  if (modelManager.isDownloading()) return 'in_progress';
  const refusal = refusalOf(startDate);
  if (refusal) return refusal;
  const { recommendedModel } = await analyzeDeviceCapability();
  // What the traveller has begun to fetch is not thrown away for another one.
  const model = (await modelManager.hasPausedDownload())?.model ?? recommendedModel;
  if (model === 'none') return 'device_cannot_run';
  if (!isOnUnmeteredWifi()) return 'not_on_wifi';
  const today = localToday();
  if ((await lastAttempt.get().catch(() => null)) === today) return 'tried_today';
  await lastAttempt.set(today).catch(() => undefined);
  try {
    await modelManager.downloadModel(model);
    return 'started';
  } catch (error) {
    console.warn(`${TAG} download failed:`, error);
    return 'failed';
  }
}
