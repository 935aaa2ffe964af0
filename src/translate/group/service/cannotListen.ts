import {
  isSpeechOfflineUnavailableError,
  MicrophoneRefusedError,
  SpeechModelLoadError,
} from '@/hearing/turns/speechErrors';
import { clock } from '@/platform/clock/clock';
import type { SpeechUnavailableNotice } from '../groupState.types';

/** What the traveller is told when this phone couldn't hear. */
export function cannotListen(
  error: Error,
  language: string,
  handsFree: boolean,
): SpeechUnavailableNotice {
  return {
    language,
    handsFree,
    at: clock.now(),
    ...(error instanceof SpeechModelLoadError && { error: error.detail }),
    ...(!isSpeechOfflineUnavailableError(error) && { message: error.message }),
    ...(error instanceof MicrophoneRefusedError && { isRefused: true }),
  };
}
