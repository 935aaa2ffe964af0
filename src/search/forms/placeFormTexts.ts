import { defineTexts } from '@/core/texts/texts';

/** The words of forms that begin with a place. */
export const placeFormTexts = defineTexts({
  'search.location': {
    en: 'Location',
    zh: '地点',
    es: 'Lugar',
    fr: 'Lieu',
    ja: '場所',
    de: 'Ort',
    ko: '장소',
    ar: 'المكان',
  },
  'search.location_placeholder': {
    en: 'e.g., Paris, Tokyo, New York',
    zh: '例如：巴黎、东京、纽约',
    es: 'P. ej., París, Tokio, Nueva York',
    fr: 'Ex. : Paris, Tokyo, New York',
    ja: '例：パリ、東京、ニューヨーク',
    de: 'Z. B. Paris, Tokio, New York',
    ko: '예: 파리, 도쿄, 뉴욕',
    ar: 'مثال: باريس، طوكيو، نيويورك',
  },
  'search.enter_location': {
    en: 'Please enter a location',
    zh: '请输入地点',
    es: 'Escribe un lugar',
    fr: 'Saisissez un lieu',
    ja: '場所を入力してください',
    de: 'Bitte gib einen Ort ein',
    ko: '장소를 입력해 주세요',
    ar: 'يرجى إدخال مكان',
  },
});
