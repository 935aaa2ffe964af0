import { voiceSupportOf } from '@/core/languages/languageCapability';
import { speechAppLanguage } from '@/hearing/engines/speechEngines';
import { lastTurnHeardByOurModel } from '@/hearing/turns/speechService';

/** Whether what was heard last has to be mended boldly: the app's own models are rough there. */
export const isNoisyTurn = (language: string): boolean =>
  lastTurnHeardByOurModel() &&
  ['omni', 'rough'].includes(voiceSupportOf(speechAppLanguage(language) ?? language));
