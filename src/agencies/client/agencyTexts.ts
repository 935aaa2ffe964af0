import { defineTexts } from '@/core/texts/texts';

/** What is said of agencies and their tours wherever they stand. */
export const agencyTexts = defineTexts({
  'agency_market.price_from': {
    en: 'from {{price}} per person',
    zh: '每人 {{price}} 起',
    es: 'desde {{price}} por persona',
    fr: 'à partir de {{price}} par personne',
    ja: '1名 {{price}}から',
    de: 'ab {{price}} pro Person',
    ko: '1인 {{price}}부터',
    ar: 'ابتداءً من {{price}} للشخص',
  },
  'agency_market.departs': {
    en: {
      one: 'Departs {{date}} · 1 seat left',
      other: 'Departs {{date}} · {{count}} seats left',
    },
    zh: '{{date}}出发 · 还剩 {{count}} 个名额',
    es: {
      one: 'Sale el {{date}} · queda 1 plaza',
      other: 'Sale el {{date}} · quedan {{count}} plazas',
    },
    fr: {
      one: 'Départ le {{date}} · {{count}} place restante',
      other: 'Départ le {{date}} · {{count}} places restantes',
    },
    ja: '{{date}}出発 · 残り{{count}}名',
    de: {
      one: 'Start am {{date}} · noch 1 Platz',
      other: 'Start am {{date}} · noch {{count}} Plätze',
    },
    ko: '{{date}} 출발 · {{count}}자리 남음',
    ar: {
      zero: 'الانطلاق {{date}} · لم تبقَ أماكن',
      one: 'الانطلاق {{date}} · بقي مكان واحد',
      two: 'الانطلاق {{date}} · بقي مكانان',
      few: 'الانطلاق {{date}} · بقيت {{count}} أماكن',
      many: 'الانطلاق {{date}} · بقي {{count}} مكانًا',
      other: 'الانطلاق {{date}} · بقي {{count}} مكان',
    },
  },
  'agency_market.on_request': {
    en: 'Dates on request',
    zh: '日期可商议',
    es: 'Fechas a convenir',
    fr: 'Dates sur demande',
    ja: '日程は相談可',
    de: 'Termine auf Anfrage',
    ko: '날짜 협의 가능',
    ar: 'المواعيد عند الطلب',
  },
  'agency_market.rating': {
    en: { one: '{{rating}} ★ · 1 review', other: '{{rating}} ★ · {{count}} reviews' },
    zh: '{{rating}} ★ · {{count}} 条评价',
    es: { one: '{{rating}} ★ · 1 reseña', other: '{{rating}} ★ · {{count}} reseñas' },
    fr: { one: '{{rating}} ★ · {{count}} avis', other: '{{rating}} ★ · {{count}} avis' },
    ja: '{{rating}} ★ · 口コミ{{count}}件',
    de: { one: '{{rating}} ★ · 1 Bewertung', other: '{{rating}} ★ · {{count}} Bewertungen' },
    ko: '{{rating}} ★ · 후기 {{count}}개',
    ar: {
      one: '{{rating}} ★ · تقييم واحد',
      two: '{{rating}} ★ · تقييمان',
      few: '{{rating}} ★ · {{count}} تقييمات',
      many: '{{rating}} ★ · {{count}} تقييمًا',
      other: '{{rating}} ★ · {{count}} تقييم',
    },
  },
  'agency_market.reply_hours': {
    en: 'usually replies within {{count}} h',
    zh: '通常 {{count}} 小时内回复',
    es: 'suele responder en {{count}} h',
    fr: 'répond en général en {{count}} h',
    ja: '通常{{count}}時間以内に返信',
    de: 'antwortet meist innerhalb von {{count}} Std.',
    ko: '보통 {{count}}시간 안에 답장',
    ar: 'يردّ عادةً خلال {{count}} س',
  },
});
