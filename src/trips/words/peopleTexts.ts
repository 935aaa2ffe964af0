import { defineTexts } from '@/core/texts/texts';

/** Who comes along. */
export const peopleTexts = defineTexts({
  'trip.adults_count': {
    en: { one: '1 adult', other: '{{count}} adults' },
    zh: '{{count}} 位成人',
    es: { one: '1 adulto', other: '{{count}} adultos' },
    fr: { one: '{{count}} adulte', other: '{{count}} adultes' },
    ja: '大人{{count}}人',
    de: { one: '1 Erwachsener', other: '{{count}} Erwachsene' },
    ko: '성인 {{count}}명',
    ar: {
      one: 'بالغ واحد',
      two: 'بالغان',
      few: '{{count}} بالغين',
      many: '{{count}} بالغًا',
      other: '{{count}} بالغ',
    },
  },
  'trip.kids_count': {
    en: { one: '1 kid', other: '{{count}} kids' },
    zh: '{{count}} 名儿童',
    es: { one: '1 niño', other: '{{count}} niños' },
    fr: { one: '{{count}} enfant', other: '{{count}} enfants' },
    ja: '子ども{{count}}人',
    de: { one: '1 Kind', other: '{{count}} Kinder' },
    ko: '어린이 {{count}}명',
    ar: {
      one: 'طفل واحد',
      two: 'طفلان',
      few: '{{count}} أطفال',
      many: '{{count}} طفلًا',
      other: '{{count}} طفل',
    },
  },
  'trip.adults_and_kids': {
    en: '{{adults}}, {{kids}}',
    zh: '{{adults}}、{{kids}}',
    es: '{{adults}}, {{kids}}',
    fr: '{{adults}}, {{kids}}',
    ja: '{{adults}}、{{kids}}',
    de: '{{adults}}, {{kids}}',
    ko: '{{adults}}, {{kids}}',
    ar: '{{adults}}، {{kids}}',
  },
});
