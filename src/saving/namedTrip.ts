import { saveTexts } from './saveTexts';

/** A trip within a sentence: its name in quotes, or "this trip". */
export function namedTrip(given: string | null | undefined): string {
  const name = given?.trim();
  return name
    ? saveTexts.t('offlineDownload.named_trip', { name })
    : saveTexts.t('offlineDownload.this_trip');
}

/** The same where the sentence begins with it. */
export function namedTripFirst(given: string | null | undefined): string {
  const name = namedTrip(given);
  return name.charAt(0).toUpperCase() + name.slice(1);
}
