import { defineTexts } from '@/core/texts/texts';

/** What others do with a shared trip. */
export const likeTexts = defineTexts({
  'sharing.like': {
    en: 'Like',
    zh: '点赞',
    es: 'Me gusta',
    fr: 'J’aime',
    ja: 'いいね',
    de: 'Gefällt mir',
    ko: '좋아요',
    ar: 'أعجبني',
  },
  'sharing.unlike': {
    en: 'Unlike',
    zh: '取消点赞',
    es: 'Ya no me gusta',
    fr: 'Je n’aime plus',
    ja: 'いいねを取り消す',
    de: 'Gefällt mir nicht mehr',
    ko: '좋아요 취소',
    ar: 'إلغاء الإعجاب',
  },
  'sharing.views': {
    en: { one: '{{count}} view', other: '{{count}} views' },
    zh: '{{count}} 次浏览',
    es: { one: '{{count}} visita', other: '{{count}} visitas' },
    fr: { one: '{{count}} vue', other: '{{count}} vues' },
    ja: '閲覧{{count}}回',
    de: { one: '{{count}} Aufruf', other: '{{count}} Aufrufe' },
    ko: '조회 {{count}}회',
    ar: {
      one: 'مشاهدة واحدة',
      two: 'مشاهدتان',
      few: '{{count}} مشاهدات',
      many: '{{count}} مشاهدة',
      other: '{{count}} مشاهدة',
    },
  },
});
