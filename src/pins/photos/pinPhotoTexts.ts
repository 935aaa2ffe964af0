import { defineTexts } from '@/core/texts/texts';

export const pinPhotoTexts = defineTexts({
  'pin_photos.camera_permission': {
    en: 'Velmora may not use the camera. Allow it in your phone’s settings to take photos.',
    zh: 'Velmora 无法使用相机。请在手机设置中允许访问，以便拍照。',
    es: 'Velmora no puede usar la cámara. Para hacer fotos, permítelo en los ajustes del teléfono.',
    fr: 'Velmora n’a pas accès à l’appareil photo. Autorisez-le dans les réglages du téléphone.',
    ja: 'カメラを使用できません。写真を撮るには、端末の設定でVelmoraにカメラを許可してください。',
    de: 'Velmora darf die Kamera nicht verwenden. Erlaube es in den Einstellungen deines Handys.',
    ko: '카메라를 사용할 수 없습니다. 사진을 찍으려면 휴대폰 설정에서 허용해 주세요.',
    ar: 'لا يمكن استخدام الكاميرا. اسمح لتطبيق Velmora بالوصول إليها من إعدادات الهاتف لالتقاط الصور.',
  },
  'pin_photos.not_added': {
    en: { one: 'One photo couldn’t be added.', other: '{{count}} photos couldn’t be added.' },
    zh: '有 {{count}} 张照片未能添加。',
    es: {
      one: 'No se ha podido añadir una foto.',
      other: 'No se han podido añadir {{count}} fotos.',
    },
    fr: {
      one: 'Une photo n’a pas pu être ajoutée.',
      other: '{{count}} photos n’ont pas pu être ajoutées.',
    },
    ja: '写真{{count}}枚を追加できませんでした。',
    de: {
      one: 'Ein Foto konnte nicht hinzugefügt werden.',
      other: '{{count}} Fotos konnten nicht hinzugefügt werden.',
    },
    ko: '사진 {{count}}장을 추가하지 못했습니다.',
    ar: {
      one: 'تعذّرت إضافة صورة واحدة.',
      two: 'تعذّرت إضافة صورتين.',
      few: 'تعذّرت إضافة {{count}} صور.',
      many: 'تعذّرت إضافة {{count}} صورة.',
      other: 'تعذّرت إضافة {{count}} صورة.',
    },
  },
});
