import { lent } from '../../lines/lent';
import { createTranslationVoice } from '../../lines/translationVoice';
import { pictureState } from './pictureState';

/** What the screen does for the voice. */
export const hooks = { isSilent: lent<[], boolean>(), silentAlert: lent<[], void>() };

/** Reads a photo's translations aloud while they are being written. */
export const pictureVoice = createTranslationVoice({
  isMuted: () => pictureState.state.streamTtsMuted,
  // A page is translated much faster than it is read aloud.
  maxDeferredAgeMs: Infinity,
  ...hooks,
});
