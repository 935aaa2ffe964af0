import { saveTexts } from './saveTexts';

/** A trip within a sentence: its name in quotes, or "this trip". */
export function namedTrip(given: string | null | undefined): string {
  const name = given?.trim();
  return name
    ? saveTexts.t('offlineDownload.named_trip', { name })
    : saveTexts.t('offlineDownload.this_trip');
}
