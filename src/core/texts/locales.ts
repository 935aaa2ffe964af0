export const LOCALE_CODES = ['en', 'zh', 'es', 'fr', 'ja', 'de', 'ko', 'ar'] as const;
export type LocaleCode = (typeof LOCALE_CODES)[number];
export const DEFAULT_LOCALE: LocaleCode = 'en';

export interface LocaleInfo {
  code: LocaleCode;
  /** In English. */
  name: string;
  nativeName: string;
  flag: string;
  rtl?: true;
}

export const SUPPORTED_LOCALES: readonly LocaleInfo[] = [
  { code: 'en', name: 'English', nativeName: 'English', flag: '🇺🇸' },
  { code: 'zh', name: 'Chinese', nativeName: '中文', flag: '🇨🇳' },
  { code: 'es', name: 'Spanish', nativeName: 'Español', flag: '🇪🇸' },
  { code: 'fr', name: 'French', nativeName: 'Français', flag: '🇫🇷' },
  { code: 'ja', name: 'Japanese', nativeName: '日本語', flag: '🇯🇵' },
  { code: 'de', name: 'German', nativeName: 'Deutsch', flag: '🇩🇪' },
  { code: 'ko', name: 'Korean', nativeName: '한국어', flag: '🇰🇷' },
  { code: 'ar', name: 'Arabic', nativeName: 'العربية', flag: '🇸🇦', rtl: true },
];

/** How each language is called when it is heard or spoken. */
export const SPEECH_TAGS: Readonly<Record<LocaleCode, string>> = {
  en: 'en-US',
  zh: 'zh-CN',
  es: 'es-ES',
  fr: 'fr-FR',
  ja: 'ja-JP',
  de: 'de-DE',
  ko: 'ko-KR',
  ar: 'ar-SA',
};

/** For a picker of the app's language. */
export const LANGUAGE_OPTIONS = SUPPORTED_LOCALES.map(({ code, flag, nativeName }) => ({
  value: code,
  label: `${flag} ${nativeName}`,
}));

export const getLocaleByCode = (code: string): LocaleInfo | undefined =>
  SUPPORTED_LOCALES.find((locale) => locale.code === code);

export const isLocaleSupported = (code: string): code is LocaleCode => !!getLocaleByCode(code);

/** "pt" of "pt-BR" and of "pt_BR". */
export const extractLanguageCode = (tag: string): string =>
  tag.trim().split(/[-_]/)[0].toLowerCase();

/** The app's language for whatever a phone or a backend names one, or null: "ar" for "ar_EG". */
export const spokenLocale = (tag: unknown): LocaleCode | null =>
  typeof tag === 'string' ? (getLocaleByCode(extractLanguageCode(tag))?.code ?? null) : null;

export function isRtlLocale(tag: unknown): boolean {
  const locale = spokenLocale(tag);
  return !!locale && !!getLocaleByCode(locale)?.rtl;
}
