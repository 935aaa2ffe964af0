import { useEffect, useEffectEvent } from 'react';

import { initializeLlm } from '@/assistant/llmInferenceService';
import { modelManager } from '@/assistant/modelManager';
import { assistantSheetTexts } from '@/assistant/sheet/assistantSheetTexts';
import { showAssistants } from '@/assistant/sheet/openAssistants';
import { isLanguageSupported } from '@/core/languages/languageCatalog';
import { liveLanguages } from '@/core/languages/translationLanguages';
import { session } from '@/core/session/session';
import { commonTexts } from '@/core/texts/commonTexts';
import { whileCurrent } from '@/core/tools/latest';
import { dialog } from '@/core/ui/dialog';
import { speechLanguageFor } from '@/hearing/engines/speechLocales';
import { prepareToHear } from '@/hearing/turns/prepareToHear';
import { useStopListeningOnBlur } from '@/hearing/turns/useStopListeningOnBlur';
import { tellPhoneIsSilent } from '@/speaking/tellPhoneIsSilent';
import { firstLanguages, languageAround } from '@/translate/lines/firstLanguages';

import { liveTranslationService } from '../liveTranslationService';
import { liveTexts } from './liveTexts';

/** Named by an address. The languages count only together. */
export interface AskedConversation {
  user?: string;
  other?: string;
  /** What the traveller wants to say at once, in their own language. */
  say?: string;
}

/** Who opens the screen speaks first, as a rule. */
const getVoiceReady = (language: string) =>
  void prepareToHear(speechLanguageFor(language), 'translation');

/** Begins a conversation, or goes on with the one that was opened from the history. */
function begin({ user, other, say }: AskedConversation): () => void {
  if (user && other && isLanguageSupported(user) && isLanguageSupported(other)) {
    liveTranslationService.startSession(user, other);
    getVoiceReady(user);
    if (say) void liveTranslationService.submitTypedText(say, 'user');
    return () => {};
  }
  if (liveTranslationService.getState().isActive) return () => {};
  return whileCurrent((isHere) => {
    void (async () => {
      await session.restored();
      const pair = await liveLanguages.load();
      const first = firstLanguages();
      const { sourceLang = first.own, targetLang = first.other } = pair ?? {};
      if (!isHere()) return;
      liveTranslationService.offerLanguages(sourceLang, targetLang);
      getVoiceReady(sourceLang);
      const around = pair ? null : await languageAround().catch(() => null);
      // Languages may have been chosen meanwhile.
      if (around && !(await liveLanguages.load()) && isHere())
        liveTranslationService.offerLanguages(sourceLang, around);
    })();
  });
}

/** The conversation lives as long as the screen. */
export function useLiveSession(asked: AskedConversation, isSilent: boolean): void {
  const isSilentNow = useEffectEvent(() => isSilent);
  const start = useEffectEvent(() => begin(asked));
  useEffect(() => {
    // A model that loads while one still reads the screen is there with the first words.
    initializeLlm().catch((error) => console.warn('[LiveTranslate] No model was loaded:', error));
    const ends = [
      liveTranslationService.setSilentModeCheck(() => isSilentNow()),
      liveTranslationService.setSilentModeAlert(tellPhoneIsSilent),
      start(),
    ];
    return () => {
      ends.forEach((end) => end());
      liveTranslationService.endSession();
    };
  }, []);
  useStopListeningOnBlur(liveTranslationService.pause);
}

/** Without an assistant on the phone nothing is translated, nor with one that doesn't load. */
export function useAssistantQuestion(isNeeded: boolean): void {
  useEffect(() => {
    if (!isNeeded) return;
    if (modelManager.isReady())
      return dialog.notice(assistantSheetTexts.t('assistant.not_started'));
    const { t } = liveTexts;
    dialog.ask({
      title: t('live_translate.assistant_required_title'),
      message: t('live_translate.assistant_required_message'),
      buttons: [
        { text: commonTexts.t('common.cancel'), style: 'cancel' },
        { text: commonTexts.t('common.download'), onPress: showAssistants },
      ],
    });
  }, [isNeeded]);
}
