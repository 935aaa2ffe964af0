import { getCurrentLocale } from '@/core/texts/texts';
import { liveLanguages } from '@/core/languages/translationLanguages';
import { speechAppLanguage } from '../engines/speechEngines';

/** The language that the traveller speaks, as far as the app can tell. */
export async function userSpeechLanguage(): Promise<string> {
  const live = await liveLanguages.load();
  return speechAppLanguage(live?.sourceLang) ?? speechAppLanguage(getCurrentLocale()) ?? 'en';
}
