import { tinyOmnilingualModel } from './tinyOmnilingual';
import { tinySpeechModel, type ModelFiles } from './tinySpeech';
import { tinyWhisperModel } from './tinyWhisper';

/** Stands in for each speech model that the app downloads, under the same names. */
export const tinySpeechModels = (phrase: string): Record<string, ModelFiles> => ({
  'sense-voice': tinySpeechModel(phrase),
  'whisper-small': Object.fromEntries(
    Object.entries(tinyWhisperModel(phrase)).map(([name, data]) => [`small-${name}`, data]),
  ),
  'whisper-small-sw': tinyWhisperModel(phrase, 'sw'),
  omnilingual: tinyOmnilingualModel(phrase),
});
