import { extractLanguageCode } from '@/core/texts/locales';
import type { TtsSpeakOptions } from './ttsProvider.types';
import { getVoiceById } from './voiceCatalog';
import type { NeuralSpeaker } from './voiceEngineInMemory';
import { voiceModelManager } from './voiceModelManager';
import { voicePreferencesService } from './voicePreferences';

export { speakNeural, stopAudio } from './voiceEngineInMemory';

/** Who of the downloaded voices speaks; null when the phone's own voice does it better. */
export async function findVoice(options: TtsSpeakOptions): Promise<NeuralSpeaker | null> {
  const { language, voiceId, speakerId, modelVersion, backend } = options;
  await voiceModelManager.initialize();
  const newest = voiceModelManager.isReady('v1.1') ? 'v1.1' : 'v1.0';
  const isNamed = voiceId !== undefined || speakerId !== undefined;
  const voice =
    getVoiceById(voiceId) ??
    (language && speakerId === undefined
      ? await voicePreferencesService.getVoiceForLanguage(language)
      : null);
  const isCovered =
    voice || isNamed || backend === 'kokoro' || !language || extractLanguageCode(language) === 'en';
  const version = modelVersion ?? voice?.modelVersion ?? newest;
  if (!isCovered || !voiceModelManager.isReady(version)) return null;
  return { version, speaker: voice?.speakerIndex ?? speakerId ?? 0 };
}
