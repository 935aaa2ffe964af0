import { defineTexts } from '@/core/texts/texts';

export const chartTexts = defineTexts({
  /** Read out. */
  'chart.day': {
    en: '{{day}}: {{value}}',
    zh: '{{day}}：{{value}}',
    es: '{{day}}: {{value}}',
    fr: '{{day}} : {{value}}',
    ja: '{{day}}：{{value}}',
    de: '{{day}}: {{value}}',
    ko: '{{day}}: {{value}}',
    ar: '{{day}}: {{value}}',
  },
  /** Read out for a day of which nothing is known. */
  'chart.no_value': {
    en: 'no data',
    zh: '无数据',
    es: 'sin datos',
    fr: 'pas de données',
    ja: 'データなし',
    de: 'keine Daten',
    ko: '데이터 없음',
    ar: 'لا بيانات',
  },
});
