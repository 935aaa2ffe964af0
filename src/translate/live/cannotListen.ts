import {
  isSpeechOfflineUnavailableError,
  MicrophoneRefusedError,
  SpeechModelLoadError,
} from '@/hearing/turns/speechErrors';
import type { Speaker } from '../kept/liveSession.types';
import type { LiveTranslationState } from './liveState';

/** What a conversation shows when nobody could be heard. */
export function cannotListen(
  speaker: Speaker,
  language: string,
  error: Error,
): Partial<LiveTranslationState> {
  if (!isSpeechOfflineUnavailableError(error)) {
    const isRefused = error instanceof MicrophoneRefusedError;
    return { listeningError: { speaker, message: error.message, isRefused } };
  }
  const detail = error instanceof SpeechModelLoadError && { error: error.detail };
  return { speechUnavailable: { speaker, language, ...detail } };
}
