import { defineTexts } from '@/core/texts/texts';

export const viewerTexts = defineTexts({
  'trip_documents.view_title': {
    en: 'Preview',
    zh: '预览',
    es: 'Vista previa',
    fr: 'Aperçu',
    ja: 'プレビュー',
    de: 'Vorschau',
    ko: '미리보기',
    ar: 'معاينة',
  },
  'trip_documents.open_in_app': {
    en: 'Open in another app',
    zh: '用其他应用打开',
    es: 'Abrir en otra app',
    fr: 'Ouvrir dans une autre application',
    ja: 'ほかのアプリで開く',
    de: 'In anderer App öffnen',
    ko: '다른 앱에서 열기',
    ar: 'فتح في تطبيق آخر',
  },
  'trip_documents.preview_unavailable': {
    en: 'This file type cannot be previewed here. Open it in another app.',
    zh: '此处无法预览这种文件，请用其他应用打开。',
    es: 'Este archivo no se puede ver aquí. Ábrelo en otra app.',
    fr: 'Ce fichier ne peut pas être affiché ici. Ouvrez-le dans une autre application.',
    ja: 'この形式のファイルはここでは表示できません。ほかのアプリで開いてください。',
    de: 'Diese Datei lässt sich hier nicht anzeigen. Öffne sie in einer anderen App.',
    ko: '이 파일은 여기서 볼 수 없습니다. 다른 앱에서 여세요.',
    ar: 'لا يمكن عرض هذا الملف هنا. افتحه في تطبيق آخر.',
  },
  'trip_documents.preview_failed': {
    en: 'Failed to open the preview',
    zh: '无法打开预览',
    es: 'No se ha podido abrir la vista previa',
    fr: 'Impossible d’ouvrir l’aperçu',
    ja: 'プレビューを開けませんでした',
    de: 'Die Vorschau konnte nicht geöffnet werden',
    ko: '미리보기를 열지 못했습니다',
    ar: 'تعذّر فتح المعاينة',
  },
});
