import { defineTexts } from '@/core/texts/texts';

export const silentPhoneTexts = defineTexts({
  'audio.silent_mode_title': {
    en: 'Silent Mode Enabled',
    zh: '手机处于静音模式',
    es: 'Teléfono en silencio',
    fr: 'Téléphone en mode silencieux',
    ja: 'マナーモードになっています',
    de: 'Dein Handy ist stumm',
    ko: '무음 모드입니다',
    ar: 'هاتفك في الوضع الصامت',
  },
  'audio.silent_mode_message': {
    en: 'Your phone is in silent mode. Please turn it off to hear voice responses.',
    zh: '请关闭静音模式，这样才能听到声音。',
    es: 'Quita el modo silencio para oír la voz.',
    fr: 'Désactivez ce mode pour entendre la voix.',
    ja: '音声を聞くには、マナーモードを解除してください。',
    de: 'Schalte den Ton ein, um etwas zu hören.',
    ko: '음성을 들으려면 무음 모드를 꺼 주세요.',
    ar: 'أوقف الوضع الصامت لتسمع الصوت.',
  },
});
