import { offlineSpeechStatus } from '../capability/speechCapability';
import { isSpeechOfflineUnavailableError, SpeechModelLoadError } from './speechErrors';

/**
 * The language that this phone would hear without a network, once its voice is downloaded; null when
 * that is not why a turn has failed.
 */
export async function voiceToGet(error: Error): Promise<string | null> {
  if (!isSpeechOfflineUnavailableError(error) || error instanceof SpeechModelLoadError) return null;
  const { appLanguage } = error;
  if (!appLanguage) return null;
  const status = await offlineSpeechStatus(appLanguage).catch(() => null);
  return status?.state === 'downloadable' || status?.state === 'pending' ? appLanguage : null;
}
