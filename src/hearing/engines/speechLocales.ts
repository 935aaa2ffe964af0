import { getSpeechCode } from '@/core/languages/languageCatalog';

/** "pt-br" for " pt_BR". */
export const normalizeLocaleTag = (tag: string) => tag.trim().replaceAll('_', '-').toLowerCase();

/** What a language is called when it is heard or spoken: "th" is "th-TH". */
export function speechLanguageFor(code?: string | null): string {
  const tag = getSpeechCode(code ?? '');
  return tag.includes('-') ? tag : 'en-US';
}

/** What else may serve a wanted locale, the best first. */
const SUBSTITUTES: Record<string, string[] | undefined> = {
  'zh-cn': ['cmn-hans-cn', 'zh-hans-cn', 'cmn-cn', 'cmn-hans', 'zh-hans'],
  'zh-tw': ['cmn-hant-tw', 'zh-hant-tw', 'cmn-tw'],
  'zh-hk': ['yue-hant-hk', 'yue-hk', 'zh-yue-hk', 'yue-hant', 'yue'],
  'cmn-hans-cn': ['zh-cn', 'zh-hans-cn'],
  'cmn-hant-tw': ['zh-tw', 'zh-hant-tw'],
  'yue-hant-hk': ['zh-hk', 'yue-hk'],
  'es-mx': ['es-us', 'es-419', 'es-es'],
  'es-ar': ['es-us', 'es-419', 'es-mx', 'es-es'],
  'es-es': ['es-us', 'es-mx'],
  'es-us': ['es-mx', 'es-419', 'es-es'],
  'en-us': ['en-gb', 'en-au', 'en-ca', 'en-in'],
  'en-gb': ['en-us', 'en-au', 'en-ie'],
  'en-au': ['en-us', 'en-gb'],
  'fr-fr': ['fr-ca', 'fr-be', 'fr-ch'],
  'fr-ca': ['fr-fr'],
  'pt-pt': ['pt-br'],
  'pt-br': ['pt-pt'],
  'fil-ph': ['tl-ph', 'fil'],
  'nb-no': ['no-no', 'nn-no'],
  'he-il': ['iw-il'],
  'id-id': ['in-id'],
};
const ALIASES: Record<string, string | undefined> = { iw: 'he', in: 'id', tl: 'fil', no: 'nb' };
const languageOf = (tag: string) => {
  const first = tag.split('-')[0];
  return ALIASES[first] ?? first;
};

export interface PlatformLocaleMatch {
  /** As the phone spells it. */
  tag: string;
  exact: boolean;
  /** Portuguese of Brazil for that of Portugal: it is heard noticeably worse. */
  lowerQuality?: true;
}

/** The locale of the phone's recogniser that serves a wanted one. */
export function matchPlatformLocale(
  wanted: string,
  offered: readonly string[] = [],
): PlatformLocaleMatch | null {
  const tag = normalizeLocaleTag(wanted);
  if (!tag) return null;
  const there = new Map<string, string>();
  for (const each of offered) {
    const plain = normalizeLocaleTag(each);
    if (plain && !there.has(plain)) there.set(plain, each);
  }
  const language = languageOf(tag);
  const found = (plain: string, exact = false): PlatformLocaleMatch => ({
    tag: there.get(plain)!,
    exact,
    ...(language === 'pt' && !exact && { lowerQuality: true }),
  });
  if (there.has(tag)) return found(tag, true);
  const substitute = SUBSTITUTES[tag]?.find((each) => there.has(each));
  if (substitute) return found(substitute);
  // Chinese is several languages: one is never taken for another.
  if (['zh', 'cmn', 'yue'].includes(language)) return null;
  const alike = [...there.keys()].filter((each) => languageOf(each) === language);
  const nearest = alike.find((each) => each === language) ?? alike[0];
  return nearest ? found(nearest) : null;
}
