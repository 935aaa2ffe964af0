/*
 * Joins the photo translation, the chosen languages and the voice into one object, through which
 * the picture screen's parts read and act. While mounted, it also lends the shared translation
 * service a check and an alert for silent mode and has waiting photos translated whenever the
 * model's state changes. Actions that replace what is shown silence the row speaker first.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import { modelManager } from '@/assistant/modelManager';
import { useStore } from '@/core/tools/useStore';
import { paddleOcrModels } from '@/reading/paddleOcrModels';
import { tellPhoneIsSilent } from '@/speaking/tellPhoneIsSilent';
import { useSilentMode } from '@/speaking/useSilentMode';
import type { PictureTranslationResult } from '@/translate/kept/pictureResult.types';

import { pictureTranslationService as pictures } from '../run/pictureTranslationService';
import { usePictureTranslation } from '../run/usePictureTranslation';
import { createRowSpeaker } from './rowSpeaker';
import { usePictureLanguages } from './usePictureLanguages';

/** What the screen shows and does. A photo that is being translated goes on when one leaves. */
export function usePictureScreen() {
  const state = usePictureTranslation();
  const { isSilent } = useSilentMode();
  const { languages, choose } = usePictureLanguages(state);
  const [speaker] = useState(createRowSpeaker);
  const { row } = useStore(speaker.store);
  const { source, target } = languages;

  // Gives the service the latest isSilent without making it a dependency, so a change of silent
  // mode doesn't end and renew the subscriptions.
  const isSilentNow = useEffectEvent(() => isSilent);
  useEffect(() => {
    void paddleOcrModels.initialize();
    pictures.translateWaiting();
    const ends = [
      pictures.setSilentModeCheck(() => isSilentNow()),
      pictures.setSilentModeAlert(tellPhoneIsSilent),
      modelManager.onStateChange(pictures.translateWaiting),
    ];
    return () => {
      // Leaving ends the subscriptions, both voices and the menu details, but nothing here cancels
      // the translation itself.
      ends.forEach((end) => end());
      speaker.stop();
      pictures.stopStreamSpeech();
      pictures.stopMenuDetails();
    };
  }, [speaker]);

  /** The voice belongs to what is on the screen. */
  const inSilence = (next: () => void) => () => {
    speaker.stop();
    next();
  };
  return {
    state,
    isSilent,
    languages,
    choose,
    speakingIndex: row,
    capture: inSilence(() => void pictures.translateFromCamera(target, source)),
    pick: inSilence(() => void pictures.translateFromGallery(target, source)),
    clear: inSilence(pictures.clearResult),
    // inSilence returns a function for a button; here it is called at once, because the result to
    // open comes as an argument.
    open: (result: PictureTranslationResult) => inSilence(() => pictures.loadFromHistory(result))(),
    speakRow(index: number, _source: string, translated: string): void {
      if (isSilent) return tellPhoneIsSilent();
      // Another row first ends the streamed speech. A tap on the row being read goes straight to
      // toggle, which stops it.
      if (row !== index) pictures.stopStreamSpeech();
      // A result is read in the language it was translated into, and the chosen target serves only
      // when there is no result.
      void speaker.toggle(index, translated, state.result?.targetLanguage ?? target);
    },
  };
}

export type PictureScreen = ReturnType<typeof usePictureScreen>;
