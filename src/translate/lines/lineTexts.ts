import { defineTexts } from '@/core/texts/texts';

/** What conversations and photos both say. */
export const lineTexts = defineTexts({
  'translate.swap': {
    en: 'Swap languages',
    zh: '交换语言',
    es: 'Intercambiar idiomas',
    fr: 'Inverser les langues',
    ja: '言語を入れ替える',
    de: 'Sprachen tauschen',
    ko: '언어 바꾸기',
    ar: 'تبديل اللغتين',
  },
  'translate.translating': {
    en: 'Translating…',
    zh: '正在翻译…',
    es: 'Traduciendo…',
    fr: 'Traduction en cours…',
    ja: '翻訳中…',
    de: 'Wird übersetzt …',
    ko: '번역 중…',
    ar: 'جارٍ الترجمة…',
  },
});
