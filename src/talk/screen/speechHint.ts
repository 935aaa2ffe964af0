import {
  offlineSpeechStatusSync,
  subscribeSpeechCapability,
} from '@/hearing/capability/speechCapability';
import { languageLabel } from '@/core/languages/languageCatalog';
import { speechOfflineTexts } from '@/hearing/speechOfflineTexts';
import { voiceToGet } from '@/hearing/turns/voiceToGet';
import type { SpeechModelLoadError } from '@/hearing/turns/speechErrors';

import type { ConversationState } from './conversation.types';

/** What to offer or to tell when the phone can't hear a language now. */
export async function speechHint(
  error: Error,
): Promise<Pick<ConversationState, 'voiceToGet' | 'hint'>> {
  const offered = await voiceToGet(error);
  if (offered) return { voiceToGet: offered, hint: null };
  const { appLanguage, language: tag, detail }: Partial<SpeechModelLoadError> = error;
  const language = languageLabel(appLanguage || tag);
  const hint = detail
    ? speechOfflineTexts.t('speechOffline.load_failed_hint', { language, error: detail })
    : speechOfflineTexts.t('speechOffline.type_hint', { language });
  return { voiceToGet: null, hint };
}

/** Waits for the download of a voice, whoever has begun it. */
export function onceHeard(language: string, done: () => void): void {
  const stop = subscribeSpeechCapability(() => {
    if (offlineSpeechStatusSync(language)?.state !== 'ready') return;
    stop();
    done();
  });
}
