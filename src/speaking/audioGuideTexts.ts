import { defineTexts } from '@/core/texts/texts';

export const audioGuideTexts = defineTexts({
  'audio_guide.welcome': {
    en: 'Welcome to {{name}}.',
    zh: '欢迎来到{{name}}。',
    es: 'Te damos la bienvenida a {{name}}.',
    fr: 'Bienvenue à {{name}}.',
    ja: '{{name}}へようこそ。',
    de: 'Willkommen in {{name}}.',
    ko: '{{name}}에 오신 것을 환영합니다.',
    ar: 'أهلاً بك في {{name}}.',
  },
});
