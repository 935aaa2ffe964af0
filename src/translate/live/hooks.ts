import type { TranslationTurn } from '../kept/liveSession.types';
import { lent } from '../lines/lent';

/** What screens and the watch do for the conversation. */
export const hooks = {
  isSilent: lent<[], boolean>(),
  silentAlert: lent<[], void>(),
  watch: lent<[TranslationTurn], void>(),
};
