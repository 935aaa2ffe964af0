/*
 * Holds the title of a public trip's page in eight languages.
 */
import { defineTexts } from '@/core/texts/texts';

export const publicTripTexts = defineTexts({
  'featured_trip.title': {
    en: 'Featured Trip',
    zh: '精选行程',
    es: 'Viaje destacado',
    fr: 'Voyage à la une',
    ja: '注目の旅行',
    de: 'Ausgewählte Reise',
    ko: '추천 여행',
    ar: 'رحلة مميزة',
  },
});
