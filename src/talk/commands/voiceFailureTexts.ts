/*
 * Holds the message, in eight languages, that a command's result carries as its error when one has
 * to log in first.
 */
import { defineTexts } from '@/core/texts/texts';

export const voiceFailureTexts = defineTexts({
  'common.voice_cmd_login_required': {
    en: 'Please log in to use this feature',
    zh: '请先登录，再使用此功能',
    es: 'Inicia sesión para usar esta función',
    fr: 'Connectez-vous pour utiliser cette fonction',
    ja: 'この機能を使うにはログインしてください',
    de: 'Melde dich an, um das zu nutzen',
    ko: '이 기능을 사용하려면 로그인하세요',
    ar: 'سجّل الدخول لاستخدام هذه الميزة',
  },
});
