import { defineTexts } from '@/core/texts/texts';

export const stageTexts = defineTexts({
  'trip.animation_powered_by': {
    en: 'Powered by Velmora',
    zh: '由 Velmora 制作',
    es: 'Creado con Velmora',
    fr: 'Créé avec Velmora',
    ja: 'Velmoraで作成',
    de: 'Erstellt mit Velmora',
    ko: 'Velmora로 제작',
    ar: 'صُمم باستخدام Velmora',
  },
});
