/*
 * Keeps short interface texts, each in the same eight languages. None has a slot to fill, so they
 * are complete as they stand, unlike texts that hold a `{{label}}`.
 */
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
  'common.jump_to_latest': {
    en: 'Jump to latest message',
    zh: '跳到最新消息',
    es: 'Ir al último mensaje',
    fr: 'Aller au dernier message',
    ja: '最新のメッセージへ',
    de: 'Zur neuesten Nachricht',
    ko: '최신 메시지로 이동',
    ar: 'الانتقال إلى أحدث رسالة',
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
