import { defineTexts } from '@/core/texts/texts';

export const ratingTexts = defineTexts({
  'rating.stars': {
    en: 'Rated {{rating}} out of 5',
    zh: '评分 {{rating}}，满分 5 分',
    es: 'Valoración: {{rating}} de 5',
    fr: 'Note : {{rating}} sur 5',
    ja: '評価：5点中{{rating}}',
    de: 'Bewertung: {{rating}} von 5',
    ko: '평점 5점 만점에 {{rating}}',
    ar: 'التقييم: {{rating}} من 5',
  },
  'rating.reviews': {
    en: { one: '{{count}} review', other: '{{count}} reviews' },
    zh: '{{count}} 条评价',
    es: { one: '{{count}} opinión', other: '{{count}} opiniones' },
    fr: { one: '{{count}} avis', other: '{{count}} avis' },
    ja: '口コミ{{count}}件',
    de: { one: '{{count}} Bewertung', other: '{{count}} Bewertungen' },
    ko: '리뷰 {{count}}개',
    ar: {
      one: 'تقييم واحد',
      two: 'تقييمان',
      few: '{{count}} تقييمات',
      many: '{{count}} تقييمًا',
      other: '{{count}} تقييم',
    },
  },
});
