export { TranslationHistoryScreen as default } from '@/translate/history/TranslationHistoryScreen';
