import { dialog } from '@/core/ui/dialog';

import type { CatalogVoice } from '../voiceCatalog';
import { voicePreferencesService as preferences } from '../voicePreferences';
import { voiceChoiceTexts } from './voiceChoiceTexts';

const { t } = voiceChoiceTexts;

/** Lets a voice speak its language from now on, or no longer if it was the chosen one. */
export async function chooseVoice(voice: CatalogVoice): Promise<void> {
  const { id, displayName: name } = voice;
  const language = t(`voice_choice.lang_${voice.language}`);
  if (preferences.getState()[voice.language] === id) {
    await preferences.removeVoice(voice.language);
    dialog.notice(
      t('voice_choice.voice_reset_title'),
      t('voice_choice.voice_reset_message', { language }),
    );
  } else {
    await preferences.setVoice(voice);
    dialog.notice(
      t('voice_choice.voice_set_title'),
      t('voice_choice.voice_set_message', { language, name }),
    );
  }
}
