/*
 * Holds the words on a room's card for its refund terms and its price.
 */
import { defineTexts } from '@/core/texts/texts';

/**
 * `refundKey` puts the first two keys together from parts, so a search for the whole key doesn't
 * find that use.
 */
export const roomTexts = defineTexts({
  'hotel.refundable': {
    en: 'Refundable',
    zh: '可退款',
    es: 'Reembolsable',
    fr: 'Remboursable',
    ja: '返金可',
    de: 'Erstattbar',
    ko: '환불 가능',
    ar: 'قابل للاسترداد',
  },
  'hotel.non_refundable': {
    en: 'Non-refundable',
    zh: '不可退款',
    es: 'No reembolsable',
    fr: 'Non remboursable',
    ja: '返金不可',
    de: 'Nicht erstattbar',
    ko: '환불 불가',
    ar: 'غير قابل للاسترداد',
  },
  'hotel.total': {
    en: 'total',
    zh: '总价',
    es: 'en total',
    fr: 'au total',
    ja: '合計',
    de: 'gesamt',
    ko: '총액',
    ar: 'الإجمالي',
  },
});
