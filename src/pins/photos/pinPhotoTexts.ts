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
});
