/*
 * Lets one side pick its language and stores the resulting pair. A choice goes to the live service
 * first and is then saved from there, so what is saved is what the service holds. The picker
 * leaves out the language of the opposite side, and its offline details come from a hook that is
 * active only while the sheet is visible.
 */
import { liveLanguages } from '@/core/languages/translationLanguages';
import { useAssistantModels } from '@/assistant/useAssistantModels';
import { useTexts } from '@/core/texts/useTexts';
import { LanguagePicker } from '@/languages/picker/LanguagePicker';
import { useLanguageOfflineSupport } from '@/languages/picker/useLanguageOfflineSupport';
import type { Speaker } from '@/translate/kept/liveSession.types';

import type { LiveTranslationState } from '../liveState';
import { liveTranslationService } from '../liveTranslationService';
import { liveTexts } from './liveTexts';
import { languageOf, opposite } from './sides';

/** Remembers the pair for the next conversation. */
export function rememberLanguages(): void {
  // Read from the service at the moment of the call. The state of the last render would still hold
  // the earlier pair, so callers change the service first and call this afterwards.
  const { userLanguage, otherLanguage } = liveTranslationService.getState();
  void liveLanguages.save(userLanguage, otherLanguage);
}

type Props = {
  side: Speaker;
  visible: boolean;
  state: LiveTranslationState;
  online: boolean;
  onClose: () => void;
};

/** The language of one side. It can't be the one that the other side speaks. */
export function LanguageChoice({ side, visible, state, online, onClose }: Props) {
  const t = useTexts(liveTexts);
  const { activeModel } = useAssistantModels();
  const language = languageOf(side, state);
  // The model store says 'none' where this hook takes null for no assistant.
  const support = useLanguageOfflineSupport({
    active: visible,
    language,
    online,
    assistant: activeModel === 'none' ? null : activeModel,
  });
  return (
    <LanguagePicker
      visible={visible}
      title={t(`live_translate.${side === 'user' ? 'your' : 'their'}_language`)}
      selected={language}
      exclude={languageOf(opposite(side), state)}
      {...support}
      onSelect={(code) => {
        if (side === 'user') liveTranslationService.setUserLanguage(code);
        else liveTranslationService.setOtherLanguage(code);
        rememberLanguages();
      }}
      onClose={onClose}
    />
  );
}
