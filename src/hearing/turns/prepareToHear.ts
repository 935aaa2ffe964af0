import { network } from '@/platform/network/network';
import { ownModels } from '../recogniser/ownModels';
import { resolveSttEngine } from './chooseRecogniser';
import type { CaptureProfile } from './speechTurn.types';

/** Only a profile for commands listens with a network. */
export const staysOnPhone = (profile: CaptureProfile): boolean =>
  profile !== 'command' || !network.state().online;

/**
 * A model of ours takes seconds to load, and the microphone is off until then: whoever is told to
 * speak before that isn't heard. What goes wrong here is said by the turn itself.
 */
export async function prepareToHear(tag: string, profile: CaptureProfile): Promise<void> {
  try {
    const { mode } = await resolveSttEngine(tag, staysOnPhone(profile));
    if (mode === 'sherpa') await ownModels.initSherpaStt(tag);
  } catch (error) {
    console.warn('[STT] nothing could be loaded ahead:', error);
  }
}
