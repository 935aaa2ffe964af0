import { defineTexts } from '../texts/texts';

export const uiTexts = defineTexts({
  'ui.ok': {
    en: 'OK',
    zh: '好',
    es: 'Aceptar',
    fr: 'OK',
    ja: 'OK',
    de: 'OK',
    ko: '확인',
    ar: 'حسنًا',
  },
  'ui.refresh': {
    en: 'Refresh',
    zh: '刷新',
    es: 'Actualizar',
    fr: 'Actualiser',
    ja: '更新',
    de: 'Aktualisieren',
    ko: '새로고침',
    ar: 'تحديث',
  },
});
