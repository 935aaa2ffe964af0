/*
 * Holds the title and the message for a free account that could not be set up, both in the same
 * eight languages.
 */
import { defineTexts } from '@/core/texts/texts';

/**
 * Texts are found by the whole key, so renaming one means changing its callers too. The
 * apostrophes are typographic, which is why they need no escaping inside single quotes.
 */
export const accountTexts = defineTexts({
  'account_on_demand.failed_title': {
    en: 'Couldn’t get started',
    zh: '无法开始',
    es: 'No se ha podido empezar',
    fr: 'Impossible de commencer',
    ja: '開始できませんでした',
    de: 'Das ließ sich nicht starten',
    ko: '시작하지 못했습니다',
    ar: 'تعذّر البدء',
  },
  'account_on_demand.failed_message': {
    en: 'We couldn’t set up your free account. Check your connection and try again.',
    zh: '无法为您创建免费账号。请检查网络连接后重试。',
    es: 'No hemos podido crear tu cuenta gratuita. Comprueba tu conexión e inténtalo de nuevo.',
    fr: 'Votre compte gratuit n’a pas pu être créé. Vérifiez votre connexion et réessayez.',
    ja: '無料アカウントを作成できませんでした。接続を確認して、もう一度お試しください。',
    de: 'Dein kostenloses Konto ließ sich nicht anlegen. Prüfe deine Verbindung und versuch es noch einmal.',
    ko: '무료 계정을 만들지 못했습니다. 연결을 확인하고 다시 시도해 주세요.',
    ar: 'تعذّر إنشاء حسابك المجاني. تحقّق من اتصالك ثم حاول مرة أخرى.',
  },
});
