import { defineTexts } from '@/core/texts/texts';

export const menuTexts = defineTexts({
  'sharing.more_actions': {
    en: 'More actions',
    zh: '更多操作',
    es: 'Más acciones',
    fr: "Plus d'actions",
    ja: 'その他の操作',
    de: 'Weitere Aktionen',
    ko: '더 보기',
    ar: 'إجراءات أخرى',
  },
});
