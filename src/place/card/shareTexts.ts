/*
 * Holds the two texts that `ShareButton` adds to the common ones: the hint in the sheet with the
 * link, and the notice when there is no link.
 */
import { defineTexts } from '@/core/texts/texts';

/**
 * `not_shared` serves a failed request as well as an answer without a usable link, so its wording
 * names no cause.
 */
export const shareTexts = defineTexts({
  'destination.scan_to_open': {
    en: 'Scan the code to open this place, or send its link.',
    zh: '扫描二维码即可打开此地点，也可以发送链接。',
    es: 'Escanea el código para abrir este lugar o envía su enlace.',
    fr: 'Scannez le code pour ouvrir ce lieu, ou envoyez son lien.',
    ja: 'コードを読み取るとこの場所が開きます。リンクを送ることもできます。',
    de: 'Scanne den Code, um diesen Ort zu öffnen, oder verschicke den Link.',
    ko: '코드를 스캔해 이 장소를 열거나 링크를 보내세요.',
    ar: 'امسح الرمز لفتح هذا المكان، أو أرسل رابطه.',
  },
  'destination.not_shared': {
    en: 'This place can’t be shared right now. Please try again later.',
    zh: '暂时无法分享此地点，请稍后再试。',
    es: 'Ahora no se puede compartir este lugar. Inténtalo más tarde.',
    fr: 'Ce lieu ne peut pas être partagé pour le moment. Réessayez plus tard.',
    ja: '今はこの場所を共有できません。しばらくしてからもう一度お試しください。',
    de: 'Dieser Ort lässt sich gerade nicht teilen. Versuch es später noch einmal.',
    ko: '지금은 이 장소를 공유할 수 없습니다. 나중에 다시 시도해 주세요.',
    ar: 'لا يمكن مشاركة هذا المكان الآن. حاول مرة أخرى لاحقًا.',
  },
});
