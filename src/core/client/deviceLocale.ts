import { deviceLocale } from '@/platform/language/locale';

function ask<T>(question: () => T | null): T | null {
  try {
    return question();
  } catch {
    return null;
  }
}

export const deviceTimeZoneName = (): string | null => ask(deviceLocale.timeZone) || null;

/** Two letters; some phones answer the number of a continent instead. */
export function deviceRegionCode(): string | null {
  const region = ask(deviceLocale.region)?.toUpperCase() ?? '';
  return /^[A-Z]{2}$/.test(region) ? region : null;
}

/** For the calls in which the backend learns where the traveller is, and for words such as "tomorrow". */
export function deviceLocaleHeaders(): Record<string, string> {
  const zone = deviceTimeZoneName();
  const region = deviceRegionCode();
  return {
    ...(zone && { 'X-Device-Time-Zone': zone }),
    ...(region && { 'X-Device-Region': region }),
  };
}
