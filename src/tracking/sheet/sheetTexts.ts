import { defineTexts } from '@/core/texts/texts';

export const sheetTexts = defineTexts({
  'trip_trackings.title': {
    en: 'Price tracking',
    zh: '价格关注',
    es: 'Precios de este viaje',
    fr: 'Prix de ce voyage',
    ja: 'この旅行の価格',
    de: 'Preise dieser Reise',
    ko: '이 여행의 가격',
    ar: 'أسعار هذه الرحلة',
  },
  'trip_trackings.empty': {
    en: 'No price tracking for this trip yet.',
    zh: '此行程还没有关注的价格。',
    es: 'Aún no sigues ningún precio de este viaje.',
    fr: 'Aucun prix suivi pour ce voyage.',
    ja: 'この旅行で追跡中の価格はまだありません。',
    de: 'Für diese Reise beobachtest du noch keinen Preis.',
    ko: '이 여행에서 추적 중인 가격이 아직 없습니다.',
    ar: 'لا تتابع أي سعر لهذه الرحلة بعد.',
  },
});
