import { defineTexts } from '@/core/texts/texts';

/** What opens the posters of a trip. */
export const posterDoorTexts = defineTexts({
  'trip_summary_generator.page_title': {
    en: 'Posters',
    zh: '海报',
    es: 'Pósteres',
    fr: 'Affiches',
    ja: 'ポスター',
    de: 'Poster',
    ko: '포스터',
    ar: 'الملصقات',
  },
});
