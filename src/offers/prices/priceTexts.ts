import { defineTexts } from '@/core/texts/texts';

/** What a price stands for. */
export const priceTexts = defineTexts({
  'price.per_person': {
    en: 'per person',
    zh: '每人',
    es: 'por persona',
    fr: 'par personne',
    ja: '1人あたり',
    de: 'pro Person',
    ko: '1인당',
    ar: 'للشخص',
  },
  'price.total_without_taxes': {
    en: '{{price}} total · excl. taxes',
    zh: '总价 {{price}} · 不含税',
    es: '{{price}} en total · sin impuestos',
    fr: '{{price}} au total · hors taxes',
    ja: '合計 {{price}}・税別',
    de: '{{price}} gesamt · ohne Steuern',
    ko: '총 {{price}} · 세금 별도',
    ar: 'الإجمالي {{price}} · دون الضرائب',
  },
  'price.per_night': {
    en: 'per night',
    zh: '每晚',
    es: 'por noche',
    fr: 'par nuit',
    ja: '1泊あたり',
    de: 'pro Nacht',
    ko: '1박당',
    ar: 'لليلة',
  },
  'price.total': {
    en: '{{price}} total',
    zh: '总价 {{price}}',
    es: '{{price}} en total',
    fr: '{{price}} au total',
    ja: '合計 {{price}}',
    de: '{{price}} gesamt',
    ko: '총 {{price}}',
    ar: 'الإجمالي {{price}}',
  },
});
