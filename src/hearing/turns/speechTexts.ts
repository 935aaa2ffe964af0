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
  'speechOffline.needs_internet': {
    en: 'Voice for {{language}} needs internet on this phone.',
    zh: '在这部手机上，{{language}}语音需要联网才能使用。',
    es: 'En este teléfono, la voz en {{language}} necesita conexión a internet.',
    fr: 'Sur ce téléphone, la voix en {{language}} a besoin d’internet.',
    ja: 'この端末で音声（{{language}}）を使うには、インターネット接続が必要です。',
    de: 'Diktieren auf {{language}} braucht auf diesem Handy Internet.',
    ko: '이 휴대폰에서 음성({{language}})을 쓰려면 인터넷 연결이 필요합니다.',
    ar: 'يحتاج الصوت ({{language}}) إلى الإنترنت على هذا الهاتف.',
  },
  'speechOffline.load_failed': {
    en: 'Voice for {{language}} couldn’t start on this phone: {{detail}}',
    zh: '{{language}}语音无法在这部手机上启动：{{detail}}',
    es: 'No se ha podido iniciar la voz en {{language}} en este teléfono: {{detail}}',
    fr: 'La voix en {{language}} n’a pas pu démarrer sur ce téléphone : {{detail}}',
    ja: 'この端末で音声（{{language}}）を開始できませんでした：{{detail}}',
    de: 'Diktieren auf {{language}} konnte auf diesem Handy nicht starten: {{detail}}',
    ko: '이 휴대폰에서 음성({{language}})을 시작하지 못했습니다: {{detail}}',
    ar: 'تعذّر تشغيل الصوت ({{language}}) على هذا الهاتف: {{detail}}',
  },
});
