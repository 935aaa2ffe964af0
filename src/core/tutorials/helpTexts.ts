import { defineTexts } from '../texts/texts';

/** Apart from the tutorials' other texts, which load with a tutorial. */
export const helpTexts = defineTexts({
  'tutorial.label': {
    en: 'Tutorial',
    zh: '教程',
    es: 'Tutorial',
    fr: 'Tutoriel',
    ja: 'チュートリアル',
    de: 'Tutorial',
    ko: '튜토리얼',
    ar: 'الجولة التعريفية',
  },
});
