/*
 * Holds the opening sentence of a spoken guide in eight languages, with `{{name}}` standing where
 * the caller's `name` goes.
 */
import { defineTexts } from '@/core/texts/texts';

export const audioGuideTexts = defineTexts({
  'audio_guide.welcome': {
    en: 'Welcome to {{name}}.',
    zh: '欢迎来到{{name}}。',
    es: 'Te damos la bienvenida a {{name}}.',
    fr: 'Bienvenue ! {{name}}.',
    ja: '{{name}}へようこそ。',
    de: 'Schön, dass du hier bist: {{name}}.',
    ko: '{{name}}에 오신 것을 환영합니다.',
    ar: 'أهلًا بك في {{name}}.',
  },
});
