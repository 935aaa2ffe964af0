import { defineTexts } from '@/core/texts/texts';

export const speechTexts = defineTexts({
  'common.voice_cmd_mic_permission': {
    en: 'Allow the microphone so that Velmora can hear you.',
    zh: '请允许使用麦克风，这样 Velmora 才能听到您说话。',
    es: 'Permite el uso del micrófono para que Velmora te oiga.',
    fr: 'Autorisez le micro pour que Velmora puisse vous entendre.',
    ja: '音声を聞き取るには、マイクの使用を許可してください。',
    de: 'Erlaube das Mikrofon, damit Velmora dich hören kann.',
    ko: '말씀을 들을 수 있도록 마이크 사용을 허용해 주세요.',
    ar: 'اسمح باستخدام الميكروفون كي يتمكن Velmora من سماعك.',
  },
  'audio.open_settings': {
    en: 'Open Settings',
    zh: '打开设置',
    es: 'Abrir Ajustes',
    fr: 'Ouvrir les réglages',
    ja: '設定を開く',
    de: 'Einstellungen öffnen',
    ko: '설정 열기',
    ar: 'فتح الإعدادات',
  },
});
