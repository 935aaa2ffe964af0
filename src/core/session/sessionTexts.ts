import { defineTexts } from '../texts/texts';

export const sessionTexts = defineTexts({
  'auth.session_expired_title': {
    en: 'Session Expired',
    zh: '登录已过期',
    es: 'Sesión caducada',
    fr: 'Session expirée',
    ja: 'セッションの有効期限切れ',
    de: 'Sitzung abgelaufen',
    ko: '세션 만료',
    ar: 'انتهت الجلسة',
  },
  'auth.session_expired_message': {
    en: 'Your session has expired. Please sign in again.',
    zh: '您的登录已过期，请重新登录。',
    es: 'Tu sesión ha caducado. Vuelve a iniciar sesión.',
    fr: 'Votre session a expiré. Veuillez vous reconnecter.',
    ja: 'セッションの有効期限が切れました。もう一度ログインしてください。',
    de: 'Deine Sitzung ist abgelaufen. Bitte melde dich noch einmal an.',
    ko: '세션이 만료되었습니다. 다시 로그인해 주세요.',
    ar: 'انتهت جلستك. يُرجى تسجيل الدخول مرة أخرى.',
  },
  'profile.guest_trips_waiting_title': {
    en: 'Your guest trip is still waiting',
    zh: '您的访客行程仍在等待',
    es: 'Tu viaje de invitado sigue esperando',
    fr: 'Votre voyage d’invité vous attend toujours',
    ja: 'ゲストとして作った旅行が残っています',
    de: 'Deine Gastreise wartet noch',
    ko: '게스트로 만든 여행이 아직 남아 있습니다',
    ar: 'ما زالت رحلتك كضيف في انتظارك',
  },
});
