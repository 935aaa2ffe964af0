/*
 * Holds the wording of a stop's card in eight languages, by text key and then by language code. A
 * translation may move `{{name}}` or `{{time}}` within the sentence but must keep its spelling, as
 * the value is filled in by that name.
 */
import { defineTexts } from '@/core/texts/texts';

/**
 * `stop_card.details_of` says which stop is meant, which the bare `stop_card.details` leaves open.
 */
export const stopCardTexts = defineTexts({
  'stop_card.show_on_map': {
    en: '{{name}}: show on the map',
    zh: '{{name}}：在地图上显示',
    es: '{{name}}: mostrar en el mapa',
    fr: '{{name}} : afficher sur la carte',
    ja: '{{name}}：地図で表示',
    de: '{{name}}: auf der Karte zeigen',
    ko: '{{name}}: 지도에서 보기',
    ar: '{{name}}: العرض على الخريطة',
  },
  'stop_card.opens_at': {
    en: 'Opens at {{time}}',
    zh: '{{time}} 开门',
    es: 'Abre a las {{time}}',
    fr: 'Ouvre à {{time}}',
    ja: '{{time}} オープン',
    de: 'Öffnet um {{time}}',
    ko: '{{time}} 오픈',
    ar: 'يفتح الساعة {{time}}',
  },
  'stop_card.details': {
    en: 'Details',
    zh: '详情',
    es: 'Detalles',
    fr: 'Détails',
    ja: '詳細',
    de: 'Details',
    ko: '상세 정보',
    ar: 'التفاصيل',
  },
  'stop_card.details_of': {
    en: '{{name}}: details',
    zh: '{{name}}：详情',
    es: '{{name}}: detalles',
    fr: '{{name}} : détails',
    ja: '{{name}}：詳細',
    de: '{{name}}: Details',
    ko: '{{name}}: 상세 정보',
    ar: '{{name}}: التفاصيل',
  },
});
