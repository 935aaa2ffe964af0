import { defineTexts } from '@/core/texts/texts';

/** What the pages about groups of agencies share. */
export const departureTexts = defineTexts({
  'agency_departure.organized_by': {
    en: 'Your trip with',
    zh: '您的旅行由以下旅行社带领',
    es: 'Tu viaje con',
    fr: 'Votre voyage avec',
    ja: '旅行会社',
    de: 'Deine Reise mit',
    ko: '여행사',
    ar: 'رحلتك مع',
  },
  'agency_departure.your_agency': {
    en: 'your travel agency',
    zh: '您的旅行社',
    es: 'tu agencia de viajes',
    fr: 'votre agence de voyages',
    ja: '旅行会社',
    de: 'dein Reisebüro',
    ko: '여행사',
    ar: 'وكالة سفرك',
  },
  'agency_departure.open_trip': {
    en: 'Open the trip',
    zh: '打开行程',
    es: 'Abrir el viaje',
    fr: 'Ouvrir le voyage',
    ja: '旅行を開く',
    de: 'Reise öffnen',
    ko: '여행 열기',
    ar: 'فتح الرحلة',
  },
});
