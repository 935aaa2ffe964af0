import { defineTexts } from '@/core/texts/texts';

/** Whoever has something to say adds what it is. */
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
});
