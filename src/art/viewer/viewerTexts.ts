import { defineTexts } from '@/core/texts/texts';

export const viewerTexts = defineTexts({
  'styled_image.share': {
    en: 'Share',
    zh: '分享',
    es: 'Compartir',
    fr: 'Partager',
    ja: '共有',
    de: 'Teilen',
    ko: '공유',
    ar: 'مشاركة',
  },
  'styled_image.save': {
    en: 'Save to photos',
    zh: '保存到相册',
    es: 'Guardar en Fotos',
    fr: 'Enregistrer dans Photos',
    ja: '写真に保存',
    de: 'In Fotos sichern',
    ko: '사진에 저장',
    ar: 'حفظ في الصور',
  },
  'styled_image.repaint': {
    en: 'Paint again',
    zh: '重新绘制',
    es: 'Volver a pintar',
    fr: 'Repeindre',
    ja: '描き直す',
    de: 'Neu malen',
    ko: '다시 그리기',
    ar: 'إعادة الرسم',
  },
});
