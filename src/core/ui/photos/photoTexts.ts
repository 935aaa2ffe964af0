import { defineTexts } from '../../texts/texts';

export const photoTexts = defineTexts({
  'photos.photo_of': {
    en: 'Photo {{n}} of {{total}}',
    zh: '第 {{n}} 张照片，共 {{total}} 张',
    es: 'Foto {{n}} de {{total}}',
    fr: 'Photo {{n}} sur {{total}}',
    ja: '写真{{n}}／{{total}}',
    de: 'Foto {{n}} von {{total}}',
    ko: '사진 {{n}}/{{total}}',
    ar: 'الصورة {{n}} من {{total}}',
  },
  'photos.loading': {
    en: 'Loading image…',
    zh: '正在加载图片…',
    es: 'Cargando imagen…',
    fr: 'Chargement de l’image…',
    ja: '画像を読み込んでいます…',
    de: 'Bild wird geladen …',
    ko: '이미지를 불러오는 중…',
    ar: 'جارٍ تحميل الصورة…',
  },
  'photos.viewer': {
    en: 'Photos',
    zh: '照片',
    es: 'Fotos',
    fr: 'Photos',
    ja: '写真',
    de: 'Fotos',
    ko: '사진',
    ar: 'الصور',
  },
});
