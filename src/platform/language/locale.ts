import { getCalendars, getLocales } from 'expo-localization';

/** The languages and region that the phone is set to. */
export const deviceLocale = {
  languages: (): string[] => getLocales().map((l) => l.languageTag),
  region: (): string | null => getLocales()[0]?.regionCode ?? null,
  timeZone: (): string | null =>
    getCalendars()[0]?.timeZone ?? Intl.DateTimeFormat().resolvedOptions().timeZone ?? null,
};
