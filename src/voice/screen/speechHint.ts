/*
 * Decides what follows when speech in a language can't be heard: offer its voice for download, or
 * give a hint in words. Once a download is under way, onceHeard reports when the language is
 * ready.
 */
import {
  offlineSpeechStatus,
  offlineSpeechStatusSync,
  subscribeSpeechCapability,
} from '@/speech/capability/speechCapability';
import { languageLabel } from '@/speech/languages/languageCatalog';
import type {
  SpeechModelLoadError,
  SpeechOfflineUnavailableError,
} from '@/speech/turns/speechErrors';

import { screenTexts } from './screenTexts';

type Unheard = Partial<SpeechOfflineUnavailableError & SpeechModelLoadError>;

/** What to tell or to offer when the phone can't hear a language now. */
export async function speechHint(
  error: Unheard,
): Promise<{ voiceToGet: string; hint: null } | { voiceToGet: null; hint: string }> {
  const { appLanguage, reason, detail } = error;
  const language = languageLabel(appLanguage || error.language);
  const { t } = screenTexts;
  // A model that failed to load is explained by its error, before any status is asked for.
  if (reason === 'load-failed' && detail)
    return {
      voiceToGet: null,
      hint: t('speechOffline.load_failed_hint', { language, error: detail }),
    };
  // A status that can't be read counts as unknown and ends in the hint to type.
  const status = appLanguage ? await offlineSpeechStatus(appLanguage).catch(() => null) : null;
  if (appLanguage && (status?.state === 'downloadable' || status?.state === 'pending'))
    return { voiceToGet: appLanguage, hint: null };
  return { voiceToGet: null, hint: t('speechOffline.type_hint', { language }) };
}

/** Waits for the download of a voice, whoever has begun it. */
export function onceHeard(language: string, done: () => void): void {
  const stop = subscribeSpeechCapability(() => {
    // The subscription isn't bound to one language, so other changes are passed over here.
    if (offlineSpeechStatusSync(language)?.state !== 'ready') return;
    // Ends the subscription before done runs, so that done is called once.
    stop();
    done();
  });
}
