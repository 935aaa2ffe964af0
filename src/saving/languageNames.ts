/*
 * Names languages in the traveller's own language and writes several names as one list. On
 * loading, the table of names is turned into texts, one key for each language code, and
 * languageName later looks them up by that key. The list functions build on each other: listItem
 * guards a single name, openList joins the guarded names with the separator, and joinList puts the
 * "and" before the last.
 */
import { isolated } from '@/core/texts/isolated';
import { isRtlLocale } from '@/core/texts/locales';
import { defineTexts, getCurrentLocale, t } from '@/core/texts/texts';
import { baseOf, getLanguageByCode } from '@/hearing/languages/languageCatalog';

/** How languages write several names in a row. */
export const listTexts = defineTexts({
  'offlineDownload.list_two': {
    en: '{{first}} and {{second}}',
    zh: '{{first}}和{{second}}',
    es: '{{first}} y {{second}}',
    fr: '{{first}} et {{second}}',
    ja: '{{first}}と{{second}}',
    de: '{{first}} und {{second}}',
    ko: '{{first}} 및 {{second}}',
    ar: '{{first}} و{{second}}',
  },
  'offlineDownload.list_separator': {
    en: ', ',
    zh: '、',
    es: ', ',
    fr: ', ',
    ja: '、',
    de: ', ',
    ko: ', ',
    ar: '، ',
  },
});

/** In the order en, zh, es, fr, ja, de, ko, ar. Android's JavaScript engine has no `Intl.DisplayNames`. */
const NAMES: Record<string, string> = {
  en: 'English|英语|inglés|anglais|英語|Englisch|영어|الإنجليزية',
  zh: 'Chinese|中文|chino|chinois|中国語|Chinesisch|중국어|الصينية',
  es: 'Spanish|西班牙语|español|espagnol|スペイン語|Spanisch|스페인어|الإسبانية',
  fr: 'French|法语|francés|français|フランス語|Französisch|프랑스어|الفرنسية',
  ja: 'Japanese|日语|japonés|japonais|日本語|Japanisch|일본어|اليابانية',
  de: 'German|德语|alemán|allemand|ドイツ語|Deutsch|독일어|الألمانية',
  ko: 'Korean|韩语|coreano|coréen|韓国語|Koreanisch|한국어|الكورية',
  ar: 'Arabic|阿拉伯语|árabe|arabe|アラビア語|Arabisch|아랍어|العربية',
  it: 'Italian|意大利语|italiano|italien|イタリア語|Italienisch|이탈리아어|الإيطالية',
  pt: 'Portuguese|葡萄牙语|portugués|portugais|ポルトガル語|Portugiesisch|포르투갈어|البرتغالية',
  th: 'Thai|泰语|tailandés|thaï|タイ語|Thailändisch|태국어|التايلاندية',
  vi: 'Vietnamese|越南语|vietnamita|vietnamien|ベトナム語|Vietnamesisch|베트남어|الفيتنامية',
  ru: 'Russian|俄语|ruso|russe|ロシア語|Russisch|러시아어|الروسية',
  tr: 'Turkish|土耳其语|turco|turc|トルコ語|Türkisch|튀르키예어|التركية',
  el: 'Greek|希腊语|griego|grec|ギリシャ語|Griechisch|그리스어|اليونانية',
  id: 'Indonesian|印度尼西亚语|indonesio|indonésien|インドネシア語|Indonesisch|인도네시아어|الإندونيسية',
  hi: 'Hindi|印地语|hindi|hindi|ヒンディー語|Hindi|힌디어|الهندية',
  nl: 'Dutch|荷兰语|neerlandés|néerlandais|オランダ語|Niederländisch|네덜란드어|الهولندية',
  pl: 'Polish|波兰语|polaco|polonais|ポーランド語|Polnisch|폴란드어|البولندية',
};
// Called for its effect alone: languageName finds these keys through t, so they have to be defined
// while the module loads.
defineTexts(
  Object.fromEntries(
    Object.entries(NAMES).map(([code, names]) => {
      // The names are told apart by position only. A row with a name left out or moved would show
      // the wrong language from there on.
      const [en, zh, es, fr, ja, de, ko, ar] = names.split('|');
      return [`offlineDownload.lang_${code}`, { en, zh, es, fr, ja, de, ko, ar }];
    }),
  ),
);

/** A language as the traveller calls it; the rarer ones in English. */
export function languageName(code: string): string {
  const base = baseOf(code);
  // The exact code goes before its base, so a variant with an entry of its own keeps that name. It
  // serves only as the default; a code the catalogue doesn't know either is shown as it is.
  const known = getLanguageByCode(code) ?? getLanguageByCode(base);
  return t(`offlineDownload.lang_${base}`, { default: known?.name ?? code });
}

/** Among Arabic words, one with a Latin name would else turn the whole list around. */
export const listItem = (item: string): string =>
  isRtlLocale(getCurrentLocale()) && /^[A-Za-z]/.test(item) ? isolated(item) : item;

/** "A, B, C", where more may follow. */
export const openList = (texts: readonly string[]): string =>
  texts.map(listItem).join(listTexts.t('offlineDownload.list_separator'));

/** "A, B and C". */
export function joinList(texts: readonly string[]): string {
  // A single name would otherwise get an "and" with nothing before it. An empty list gives an
  // empty string.
  if (texts.length < 2) return openList(texts);
  // For A, B and C the halves are [A, B] and [C], which become "A, B" and "C". Both pass through
  // openList, so each name is guarded exactly once.
  const [first, second] = [texts.slice(0, -1), texts.slice(-1)].map(openList);
  return listTexts.t('offlineDownload.list_two', { first, second });
}

export const languageList = (codes: readonly string[]): string => joinList(codes.map(languageName));
