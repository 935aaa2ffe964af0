/*
 * Holds two prompts in eight languages, one for choosing several dates and one for a single day,
 * each under the key it is looked up by.
 */
import { defineTexts } from '@/core/texts/texts';

export const dateTexts = defineTexts({
  'dates.choose': {
    en: 'Choose your dates',
    zh: '选择日期',
    es: 'Elige las fechas',
    fr: 'Choisissez vos dates',
    ja: '日程を選ぶ',
    de: 'Termin wählen',
    ko: '날짜 선택',
    ar: 'اختر التواريخ',
  },
  'dates.choose_day': {
    en: 'Choose a day',
    zh: '选择日期',
    es: 'Elige un día',
    fr: 'Choisissez un jour',
    ja: '日付を選ぶ',
    de: 'Tag wählen',
    ko: '날짜 선택',
    ar: 'اختر يومًا',
  },
});
