import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { dictationTexts } from '@/dictation/dictationTexts';
import {
  isSpeechOfflineUnavailableError,
  MicrophoneRefusedError,
  SpeechModelLoadError,
} from '@/hearing/turns/speechErrors';

/**
 * Why a phone couldn't hear. With a `message` it has nothing to do with the language; without one
 * the phone lacks what the language needs, and `error` tells why its model didn't start.
 */
export const hearingProblem = (
  error: Error,
): { message: string; isRefused: boolean } | { message?: undefined; error?: string } =>
  isSpeechOfflineUnavailableError(error)
    ? { ...(error instanceof SpeechModelLoadError && { error: error.detail }) }
    : {
        message: getNetworkErrorMessage(error, dictationTexts.t('audio.start_error')),
        isRefused: error instanceof MicrophoneRefusedError,
      };
