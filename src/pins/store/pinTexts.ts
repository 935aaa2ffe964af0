/*
 * Holds the notice that `pinSender` shows, in eight languages, after something was refused for
 * good. It names pins and photos together, because a single flag stands for both.
 */
import { defineTexts } from '@/core/texts/texts';

export const pinTexts = defineTexts({
  'map_pins.not_taken': {
    en: 'Some pins or photos couldn’t be saved, so they’re no longer on your map.',
    zh: '部分标记或照片无法保存，已从地图上移除。',
    es: 'Algunos marcadores o fotos no se han podido guardar y ya no están en el mapa.',
    fr: 'Certains repères ou photos n’ont pas pu être enregistrés et ne sont plus sur la carte.',
    ja: '一部のピンまたは写真を保存できなかったため、地図から削除されました。',
    de: 'Einige Pins oder Fotos konnten nicht gespeichert werden und sind nicht mehr auf der Karte.',
    ko: '일부 핀이나 사진을 저장하지 못해 지도에서 사라졌습니다.',
    ar: 'تعذّر حفظ بعض المواقع أو الصور، لذلك لم تعد تظهر على الخريطة.',
  },
});
