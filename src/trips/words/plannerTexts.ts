import { defineTexts } from '@/core/texts/texts';

/** Who has planned a trip. */
export const plannerTexts = defineTexts({
  'trip.planned_by': {
    en: 'Planned by Velmora',
    zh: '由 Velmora 规划',
    es: 'Planificado por Velmora',
    fr: 'Conçu par Velmora',
    ja: 'プラン作成：Velmora',
    de: 'Geplant von Velmora',
    ko: 'Velmora가 계획',
    ar: 'من تخطيط Velmora',
  },
  'trip.planned_by_creator': {
    en: 'Planned by {{createdBy}}, powered by Velmora',
    zh: '由 {{createdBy}} 规划，Velmora 提供支持',
    es: 'Planificado por {{createdBy}}, con tecnología de Velmora',
    fr: 'Conçu par {{createdBy}}, avec Velmora',
    ja: '{{createdBy}}が計画、Velmoraが協力',
    de: 'Geplant von {{createdBy}}, mit Velmora',
    ko: '{{createdBy}} 계획, Velmora 제공',
    ar: 'من تخطيط {{createdBy}} بدعم من Velmora',
  },
});
