import { defineTexts } from '@/core/texts/texts';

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
});
