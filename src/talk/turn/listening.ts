/*
 * Asks for the microphone unless the store already says it is granted, then starts the audio
 * command service and passes partial texts, corrections and failures on to the view and its
 * listener. Whether a start is still current is checked once, after the permission is settled, so
 * `cancel` here doesn't end listening that has already begun.
 */
import { latest } from '@/core/tools/latest';
import { systemRecogniser } from '@/platform/hearing/systemRecogniser';
import { askForMicrophone } from '@/hearing/turns/askForMicrophone';
import { isSpeechOfflineUnavailableError } from '@/hearing/turns/speechErrors';
import { speechTexts } from '@/hearing/turns/speechTexts';

import { audioCommandService } from './audioCommandService';
import type { TurnView } from './turnView';

/** The way from the press of the button to a phone that listens. */
export function createListening(view: TurnView) {
  const starts = latest();

  // With `ask` false the permission is only read, and the user sees no question. Either way the
  // store gets the result.
  async function askPermission(ask = true): Promise<boolean> {
    const hasPermission = await (ask ? askForMicrophone() : systemRecogniser.permission());
    view.show({ hasPermission });
    return hasPermission;
  }

  function hear(partialText: string, partialPending = ''): void {
    view.show({ partialText, partialPending });
    view.listener.onPartialTranscript?.(partialText);
  }

  function cannotHear(error: unknown): void {
    // A listener that handles missing offline speech gets that error instead of the general
    // message, not as well as it.
    const { onSpeechOfflineUnavailable } = view.listener;
    if (onSpeechOfflineUnavailable && isSpeechOfflineUnavailableError(error))
      onSpeechOfflineUnavailable(error);
    else view.fail(error, 'common.voice_cmd_failed_start');
  }

  async function start(): Promise<void> {
    const isCurrent = starts.begin();
    const isAllowed = view.store.state.hasPermission || (await askPermission());
    // Comes before the refusal is reported, so an abandoned start stays silent even if the
    // microphone was denied.
    if (!isCurrent()) return;
    if (!isAllowed)
      return view.listener.onError?.(speechTexts.t('common.voice_cmd_mic_permission'));
    // A correction left from the last turn would otherwise decide the answer language of this one.
    view.show({ partialText: '', partialPending: '', languageCorrection: null });
    try {
      await audioCommandService.startListening({
        language: view.settings.language,
        onPartialResult: hear,
        onSpeechUnavailable: cannotHear,
        onLanguageCorrected(languageCorrection) {
          view.show({ languageCorrection });
          // Leaving out the second argument empties `partialPending`, so no unsettled words trail
          // the corrected text.
          hear(languageCorrection.text);
          view.listener.onLanguageCorrected?.(languageCorrection);
        },
      });
    } catch (error) {
      cannotHear(error);
    }
  }

  return {
    askPermission,
    start,
    /** A start that still waits for the permission comes to nothing. */
    cancel: starts.cancel,
  };
}
