/*
 * Holds the hints and labels for speaking or typing a message, each in eight languages.
 */
import { defineTexts } from '@/core/texts/texts';

/**
 * The first text is both the visible hint and the label of the round button, and the last names
 * the keyboard button, the sheet and its field. A new wording has to fit all these places.
 */
export const audioInputTexts = defineTexts({
  'audio.hold_to_talk': {
    en: 'Hold the button while speaking',
    zh: '按住按钮说话',
    es: 'Mantén pulsado el botón mientras hablas',
    fr: 'Maintenez le bouton enfoncé pendant que vous parlez',
    ja: 'ボタンを押したまま話してください',
    de: 'Halte die Taste gedrückt, während du sprichst',
    ko: '버튼을 누른 채로 말하세요',
    ar: 'استمر في الضغط على الزر وأنت تتحدث',
  },
  'audio.release_to_send': {
    en: 'Release to send',
    zh: '松开即可发送',
    es: 'Suelta para enviar',
    fr: 'Relâchez pour envoyer',
    ja: '離すと送信',
    de: 'Zum Senden loslassen',
    ko: '손을 떼면 전송됩니다',
    ar: 'ارفع إصبعك للإرسال',
  },
  'audio.type_message': {
    en: 'Type your message',
    zh: '输入消息',
    es: 'Escribe tu mensaje',
    fr: 'Écrivez votre message',
    ja: 'メッセージを入力',
    de: 'Schreib deine Nachricht',
    ko: '메시지 입력',
    ar: 'اكتب رسالتك',
  },
});
