import { defineTexts } from '@/core/texts/texts';

/** Why a request about downloads came to nothing. */
export const downloadCommandTexts = defineTexts({
  'common.voice_cmd_download_needs_connection': {
    en: 'You’re offline — downloads need a connection.',
    zh: '您已离线，下载需要联网。',
    es: 'No tienes conexión, y hace falta para descargar.',
    fr: 'Vous êtes hors ligne : il faut une connexion pour télécharger.',
    ja: 'オフラインです。ダウンロードには接続が必要です。',
    de: 'Du bist offline. Zum Herunterladen brauchst du eine Verbindung.',
    ko: '오프라인 상태입니다. 다운로드하려면 연결이 필요합니다.',
    ar: 'أنت غير متصل بالإنترنت، والتنزيل يحتاج إلى اتصال.',
  },
  'common.voice_cmd_no_upcoming_trip': {
    en: 'You have no trip coming up to save. Say which one, like “save my Tokyo trip offline”.',
    zh: '近期没有可保存的行程。请说明是哪一个，例如“离线保存我的东京行程”。',
    es: 'No tienes ningún viaje próximo que guardar. Di cuál, por ejemplo: «Guarda mi viaje a Tokio sin conexión».',
    fr: 'Vous n’avez aucun voyage à venir. Dites lequel enregistrer, par exemple : « Enregistre mon voyage à Tokyo hors ligne ».',
    ja: '近く出発する旅行はありません。「東京旅行をオフラインで保存」のように、どの旅行かお伝えください。',
    de: 'Bei dir steht keine Reise an. Sag, welche ich speichern soll, zum Beispiel „Speichere meine Tokio-Reise offline“.',
    ko: '곧 떠날 여행이 없습니다. ‘도쿄 여행을 오프라인으로 저장해 줘’처럼 어떤 여행인지 말씀해 주세요.',
    ar: 'لا توجد رحلة قريبة لحفظها. حدّد الرحلة، مثل: «احفظ رحلتي إلى طوكيو دون اتصال».',
  },
  'common.voice_cmd_assistant_cannot_run': {
    en: 'This phone can’t run an offline assistant.',
    zh: '这部手机无法运行离线助手。',
    es: 'Este teléfono no puede usar un asistente sin conexión.',
    fr: 'Ce téléphone ne peut pas faire fonctionner d’assistant hors ligne.',
    ja: 'この端末ではオフラインのアシスタントを使えません。',
    de: 'Auf diesem Handy läuft kein Offline-Assistent.',
    ko: '이 휴대폰에서는 오프라인 어시스턴트를 쓸 수 없습니다.',
    ar: 'لا يمكن تشغيل مساعد دون اتصال على هذا الهاتف.',
  },
  'common.voice_cmd_model_cannot_run': {
    en: 'This phone can’t run {{name}}. Ask for {{other}}, the smaller one.',
    zh: '这部手机无法运行 {{name}}。可以改用较小的 {{other}}。',
    es: 'Este teléfono no puede usar {{name}}. Pide {{other}}, que es más pequeño.',
    fr: 'Ce téléphone ne peut pas faire fonctionner {{name}}. Demandez {{other}}, plus léger.',
    ja: 'この端末では{{name}}を使えません。小さいほうの{{other}}をお試しください。',
    de: 'Auf diesem Handy läuft {{name}} nicht. Frag nach {{other}}, dem kleineren Assistenten.',
    ko: '이 휴대폰에서는 {{name}} 사용이 불가능합니다. 더 작은 {{other}} 다운로드를 요청해 보세요.',
    ar: 'لا يمكن تشغيل {{name}} على هذا الهاتف. اطلب {{other}} الأصغر حجمًا.',
  },
});
