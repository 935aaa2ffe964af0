/*
 * Holds the line that stands in for a map which isn't painted yet, in eight languages under one
 * key.
 */
import { defineTexts } from '@/core/texts/texts';

export const previewTexts = defineTexts({
  'poster_preview.map_to_come': {
    en: 'Your map will be painted here',
    zh: '您的地图将画在这里',
    es: 'Aquí pintaremos tu mapa',
    fr: 'Votre carte sera peinte ici',
    ja: 'ここに地図が描かれます',
    de: 'Hier malen wir deine Karte',
    ko: '여기에 지도가 그려집니다',
    ar: 'سنرسم خريطتك هنا',
  },
});
