import { defineTexts } from '@/core/texts/texts';

/** What the page of a trip and that of a day both say. */
export const frameTexts = defineTexts({
  'trip.oops': {
    en: 'Oops!',
    zh: '哎呀！',
    es: '¡Ups!',
    fr: 'Oups !',
    ja: 'おっと！',
    de: 'Hoppla!',
    ko: '이런!',
    ar: 'عذرًا!',
  },
  'trip.sign_in_to_view': {
    en: 'You must be logged in to view this trip',
    zh: '请登录后查看此行程',
    es: 'Inicia sesión para ver este viaje',
    fr: 'Connectez-vous pour voir ce voyage',
    ja: 'この旅行を見るにはログインしてください',
    de: 'Melde dich an, um diese Reise zu sehen',
    ko: '이 여행을 보려면 로그인하세요',
    ar: 'سجّل الدخول لعرض هذه الرحلة',
  },
  'trip.saved_copy': {
    en: 'You’re looking at the copy on your phone.',
    zh: '您正在查看手机上保存的副本。',
    es: 'Estás viendo la copia de tu teléfono.',
    fr: 'Vous consultez la copie enregistrée sur votre téléphone.',
    ja: '端末に保存したオフライン版を表示しています。',
    de: 'Du siehst die Kopie auf deinem Handy.',
    ko: '휴대폰에 저장된 사본을 보고 있습니다.',
    ar: 'أنت تشاهد النسخة المحفوظة على هاتفك.',
  },
  'my_trips.title': {
    en: 'My Trips',
    zh: '我的行程',
    es: 'Mis viajes',
    fr: 'Mes voyages',
    ja: 'マイトリップ',
    de: 'Meine Reisen',
    ko: '내 여행',
    ar: 'رحلاتي',
  },
});
