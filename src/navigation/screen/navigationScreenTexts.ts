/*
 * Keeps the wording for the goal of a way and for the wait while one is looked for, one sentence
 * for each of eight languages.
 */
import { defineTexts } from '@/core/texts/texts';

/**
 * A language added here has to be given under both keys.
 */
export const navigationScreenTexts = defineTexts({
  'navigation.destination': {
    en: 'Destination',
    zh: '目的地',
    es: 'Destino',
    fr: 'Destination',
    ja: '目的地',
    de: 'Ziel',
    ko: '목적지',
    ar: 'الوجهة',
  },
  'navigation.loading_route': {
    en: 'Finding the way…',
    zh: '正在查找路线…',
    es: 'Buscando el camino…',
    fr: 'Recherche de l’itinéraire…',
    ja: 'ルートを探しています…',
    de: 'Der Weg wird gesucht …',
    ko: '길을 찾는 중…',
    ar: 'جارٍ البحث عن الطريق…',
  },
});
