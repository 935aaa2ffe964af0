/*
 * Holds the sheet's title in eight languages, apart from the texts of its contents.
 */
import { defineTexts } from '@/core/texts/texts';

export const documentDoorTexts = defineTexts({
  'trip_documents.title': {
    en: 'Documents',
    zh: '旅行文件',
    es: 'Documentos',
    fr: 'Documents',
    ja: '書類',
    de: 'Dokumente',
    ko: '문서',
    ar: 'المستندات',
  },
});
