import { extractLanguageCode } from '@/core/texts/locales';
import { expectedScriptShare } from '@/hearing/words/scriptShare';
import { readsAsEnglish } from './readsAsEnglish';

/** An English name amid a Chinese guide is spoken by an English voice, and so is an English text. */
export function voiceLanguageFor(text: string, speechLanguage: string): string {
  const language = extractLanguageCode(speechLanguage);
  if (language === 'en' || !/[A-Za-z]/.test(text)) return speechLanguage;
  const isEnglish = expectedScriptShare(text, language) === 0 || readsAsEnglish(text, language);
  return isEnglish ? 'en-US' : speechLanguage;
}
