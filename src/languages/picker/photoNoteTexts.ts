/*
 * Holds the short texts that photoNote puts beside a language, each in the same eight locales.
 * They are looked up by key, so renaming one means changing photoNote too.
 */
import { defineTexts } from '@/core/texts/texts';

/**
 * The download and beta texts can end up in one line, joined by a dot in the middle. Keep them
 * brief and without a full stop, so that they read well alone and together.
 */
export const photoNoteTexts = defineTexts({
  'picture_translate.lang_note_unsupported': {
    en: 'Photo reading not available yet',
    zh: '暂不支持识别照片',
    es: 'Aún no se pueden leer fotos',
    fr: 'Pas encore de lecture de photos',
    ja: '写真の読み取りは未対応',
    de: 'Fotos lassen sich noch nicht lesen',
    ko: '아직 사진 읽기를 지원하지 않음',
    ar: 'قراءة الصور غير متاحة بعد',
  },
  'picture_translate.lang_note_update': {
    en: 'Update the app to read photos',
    zh: '更新应用后可识别照片',
    es: 'Actualiza la app para leer fotos',
    fr: 'Mettez l’application à jour pour lire des photos',
    ja: 'アプリを更新すると写真を読み取れます',
    de: 'Für Fotos die App aktualisieren',
    ko: '앱을 업데이트하면 사진을 읽을 수 있음',
    ar: 'حدّث التطبيق لقراءة الصور',
  },
  'picture_translate.lang_note_download': {
    en: 'Download needed',
    zh: '需要下载',
    es: 'Requiere una descarga',
    fr: 'Téléchargement nécessaire',
    ja: 'ダウンロードが必要',
    de: 'Download nötig',
    ko: '다운로드 필요',
    ar: 'يلزم التنزيل',
  },
  'picture_translate.lang_note_beta': {
    en: 'Beta',
    zh: '测试版',
    es: 'Beta',
    fr: 'Bêta',
    ja: 'ベータ版',
    de: 'Beta',
    ko: '베타',
    ar: 'تجريبية',
  },
});
