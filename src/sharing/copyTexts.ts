import { defineTexts } from '@/core/texts/texts';

/** Taking a trip over into one's own. */
export const copyTexts = defineTexts({
  'sharing.clone_trip': {
    en: 'Add to My Trips',
    zh: '加入“我的行程”',
    es: 'Añadir a Mis viajes',
    fr: 'Ajouter à Mes voyages',
    ja: 'マイトリップに追加',
    de: 'Zu „Meine Reisen“',
    ko: '내 여행에 추가',
    ar: 'إضافة إلى «رحلاتي»',
  },
  'sharing.sign_in_to_clone': {
    en: 'Sign in to add this trip',
    zh: '登录后即可添加此行程',
    es: 'Inicia sesión para añadir este viaje',
    fr: 'Connectez-vous pour ajouter ce voyage',
    ja: 'この旅行を追加するにはログインしてください',
    de: 'Melde dich an, um diese Reise hinzuzufügen',
    ko: '이 여행을 추가하려면 로그인하세요',
    ar: 'سجّل الدخول لإضافة هذه الرحلة',
  },
  'sharing.clone_failed': {
    en: 'Failed to add trip',
    zh: '添加行程失败',
    es: 'No se ha podido añadir el viaje',
    fr: 'Impossible d’ajouter le voyage',
    ja: '旅行を追加できませんでした',
    de: 'Die Reise konnte nicht hinzugefügt werden',
    ko: '여행을 추가하지 못했습니다',
    ar: 'تعذّرت إضافة الرحلة',
  },
});
