import { TRANSLATION_LANGUAGES } from '@/core/languages/languageCatalog';
import { speechEnginesFor, speechModelForEngine } from '@/hearing/engines/speechEngines';
import { SPEECH_MODELS } from '@/hearing/models/speechModelFiles';
import { speechModels } from '@/hearing/models/speechModels';
import type { ModelState } from '@/models/model.types';
import { languageSupport } from './languageSupport';
import { speechPart } from './parts';

export interface VoicePackageStatus extends ModelState {
  /** Whether this phone can hear with the app's own models. */
  offered: boolean;
  /** What is still to be fetched. */
  bytes: number;
  /** How many languages it hears. */
  languages: number;
}

const heard = TRANSLATION_LANGUAGES.map(({ code }) => speechEnginesFor(code)[0]).filter(
  (engine) => !!engine,
);
const wanted = new Set(heard.map(speechModelForEngine));
// It hears Swahili alone, which the model of many languages knows too, and is as large as that.
wanted.delete('whisper-small-sw');
const parts = SPEECH_MODELS.filter((model) => wanted.has(model)).flatMap(speechModels.withGraphs);

/** The models that hear all the languages of the app together, as one download. */
export const voicePackage = {
  status(states = speechModels.getState().models): VoicePackageStatus {
    const whole = speechModels.together(states, parts);
    const isUnderWay = whole.status === 'downloading' || whole.status === 'paused';
    // Somebody may only want a language that needs one of them.
    const isOther = isUnderWay && parts.some((id) => states[id].status === 'missing');
    return {
      ...whole,
      ...(isOther && { status: 'missing' }),
      offered: speechModels.isSupported(),
      bytes: speechModels.missingBytes(parts),
      languages: heard.length,
    };
  },
  download: ({ reserveBytes = 0 } = {}) =>
    languageSupport.fetch(parts.map(speechPart), { reserveBytes, resume: true }),
  pause: () => speechModels.pause(parts),
  cancel: () => speechModels.cancel(parts),
};
