import { defineTexts } from '../texts/texts';

export const clientTexts = defineTexts({
  'common.request_timed_out': {
    en: 'Request timed out. Please check your internet connection and try again.',
    zh: '请求超时。请检查网络连接后重试。',
    es: 'La solicitud ha tardado demasiado. Comprueba tu conexión a internet e inténtalo de nuevo.',
    fr: 'La demande a pris trop de temps. Vérifiez votre connexion internet et réessayez.',
    ja: 'リクエストがタイムアウトしました。インターネット接続を確認して、もう一度お試しください。',
    de: 'Die Anfrage hat zu lange gedauert. Prüfe deine Internetverbindung und versuch es noch einmal.',
    ko: '요청 시간이 초과되었습니다. 인터넷 연결을 확인하고 다시 시도해 주세요.',
    ar: 'استغرق الطلب وقتًا طويلًا. تحقّق من اتصالك بالإنترنت ثم حاول مرة أخرى.',
  },
  'common.network_failed': {
    en: 'Network connection failed. Please check your internet connection and try again.',
    zh: '网络连接失败。请检查网络连接后重试。',
    es: 'No se ha podido conectar. Comprueba tu conexión a internet e inténtalo de nuevo.',
    fr: 'La connexion a échoué. Vérifiez votre connexion internet et réessayez.',
    ja: 'ネットワークに接続できませんでした。インターネット接続を確認して、もう一度お試しください。',
    de: 'Keine Verbindung. Prüfe deine Internetverbindung und versuch es noch einmal.',
    ko: '네트워크에 연결하지 못했습니다. 인터넷 연결을 확인하고 다시 시도해 주세요.',
    ar: 'تعذّر الاتصال بالشبكة. تحقّق من اتصالك بالإنترنت ثم حاول مرة أخرى.',
  },
  'common.something_went_wrong': {
    en: 'Something went wrong',
    zh: '出了点问题',
    es: 'Algo ha salido mal',
    fr: 'Une erreur est survenue',
    ja: '問題が発生しました',
    de: 'Etwas ist schiefgegangen',
    ko: '문제가 발생했습니다',
    ar: 'حدث خطأ ما',
  },
});
