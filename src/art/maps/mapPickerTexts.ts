import { defineTexts } from '@/core/texts/texts';

export const mapPickerTexts = defineTexts({
  'style_picker.reset': {
    en: 'Use Default Map',
    zh: '使用默认地图',
    es: 'Usar el mapa normal',
    fr: 'Carte d’origine',
    ja: '標準の地図',
    de: 'Normale Karte',
    ko: '기본 지도',
    ar: 'الخريطة العادية',
  },
  'style_picker.regenerate_confirm_title': {
    en: 'Re-create Map',
    zh: '重新绘制地图',
    es: 'Volver a pintar el mapa',
    fr: 'Repeindre la carte',
    ja: '地図を描き直す',
    de: 'Karte neu malen',
    ko: '지도 다시 그리기',
    ar: 'إعادة رسم الخريطة',
  },
  'style_picker.regenerate_confirm_message': {
    en: 'A new painting takes the place of this one. Continue?',
    zh: '新的画会替换现在这幅。要继续吗？',
    es: 'Una pintura nueva ocupará el lugar de esta. ¿Continuar?',
    fr: 'Une nouvelle peinture remplacera celle-ci. Continuer ?',
    ja: '今の絵は新しい絵に置き換わります。続けますか？',
    de: 'Ein neues Bild tritt an die Stelle von diesem. Weiter?',
    ko: '새 그림이 지금 그림을 대신합니다. 계속할까요?',
    ar: 'ستحلّ لوحة جديدة محلّ هذه. هل تريد المتابعة؟',
  },
  'style_picker.regenerate_confirm': {
    en: 'Re-create',
    zh: '重新绘制',
    es: 'Volver a pintar',
    fr: 'Repeindre',
    ja: '描き直す',
    de: 'Neu malen',
    ko: '다시 그리기',
    ar: 'إعادة الرسم',
  },
});
