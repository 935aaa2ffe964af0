import { defineTexts } from '@/core/texts/texts';

export const placePhotoTexts = defineTexts({
  'destination.photo_by': {
    en: 'Photo by {{name}}',
    zh: '照片：{{name}}',
    es: 'Foto de {{name}}',
    fr: 'Photo : {{name}}',
    ja: '写真：{{name}}',
    de: 'Foto: {{name}}',
    ko: '사진: {{name}}',
    ar: 'تصوير: {{name}}',
  },
});
