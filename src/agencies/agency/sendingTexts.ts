import { defineTexts } from '@/core/texts/texts';

export const sendingTexts = defineTexts({
  'agency_market.ask.send': {
    en: 'Send',
    zh: '发送',
    es: 'Enviar',
    fr: 'Envoyer',
    ja: '送信',
    de: 'Senden',
    ko: '보내기',
    ar: 'إرسال',
  },
  'agency_market.ask.failed': {
    en: 'Couldn’t send that. Check your connection and try again.',
    zh: '发送失败。请检查网络后重试。',
    es: 'No se ha podido enviar. Comprueba tu conexión e inténtalo de nuevo.',
    fr: 'L’envoi a échoué. Vérifiez votre connexion et réessayez.',
    ja: '送信できませんでした。接続を確認して、もう一度お試しください。',
    de: 'Das konnte nicht gesendet werden. Prüfe deine Verbindung und versuch es noch einmal.',
    ko: '보내지 못했습니다. 연결을 확인하고 다시 시도해 주세요.',
    ar: 'تعذّر الإرسال. تحقّق من اتصالك وحاول مرة أخرى.',
  },
});
