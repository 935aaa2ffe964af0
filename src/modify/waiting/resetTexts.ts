/*
 * Holds the wording of the reset confirmation in eight languages, keyed so that askToReset can
 * look up the title, the message and the button.
 */
import { defineTexts } from '@/core/texts/texts';

/**
 * askToReset names these keys literally, so a key renamed here has to be renamed there too. A
 * language added to one key belongs in the other two as well, or the dialog would mix languages.
 */
export const resetTexts = defineTexts({
  'modify.cta_reset': {
    en: 'Reset',
    zh: '还原',
    es: 'Deshacer',
    fr: 'Annuler tout',
    ja: '元に戻す',
    de: 'Zurücksetzen',
    ko: '되돌리기',
    ar: 'تراجع',
  },
  'modify.reset_title': {
    en: 'Reset changes?',
    zh: '还原修改？',
    es: '¿Deshacer los cambios?',
    fr: 'Annuler les modifications ?',
    ja: '変更を元に戻しますか？',
    de: 'Änderungen zurücksetzen?',
    ko: '변경 내용을 되돌릴까요?',
    ar: 'هل تريد التراجع عن التعديلات؟',
  },
  'modify.reset_message': {
    en: 'Your unsaved changes will be discarded and the itinerary restored to the last saved version.',
    zh: '未保存的修改将被放弃，行程安排恢复到上次保存的版本。',
    es: 'Se perderán los cambios sin guardar y el itinerario volverá a la última versión guardada.',
    fr: 'Les modifications non enregistrées seront perdues et le programme reviendra à la dernière version enregistrée.',
    ja: '保存していない変更は失われ、旅程は最後に保存した状態に戻ります。',
    de: 'Nicht gespeicherte Änderungen gehen verloren, und der Reiseplan wird wieder wie zuletzt gespeichert.',
    ko: '저장하지 않은 변경은 사라지고 일정이 마지막으로 저장한 상태로 돌아갑니다.',
    ar: 'ستفقد التعديلات غير المحفوظة ويعود برنامج الرحلة إلى آخر نسخة محفوظة.',
  },
});
