import type { SpeechCapability } from '@/hearing/capability/speechCapability.types';
import type { Speaker } from '@/translate/kept/liveSession.types';

import type { LiveTranslationState } from '../liveState';

/** Whether one side of the conversation can be heard now. */
export interface VoiceOfflineSideState {
  unavailable: boolean;
  /** Its microphone can't be used. */
  micBlocked: boolean;
  /** Its voice can be fetched now. */
  needsDownload: boolean;
  /** Nothing on this phone will ever hear it. */
  isHopeless?: true;
  /** Why the model that hears it didn't start. */
  loadError?: string;
}

/** Nothing can be done about it now, other than writing. */
export const isCutOff = ({ unavailable, needsDownload }: VoiceOfflineSideState): boolean =>
  unavailable && !needsDownload;

const HEARD = { unavailable: false, micBlocked: false, needsDownload: false };

/** A conversation is heard on the phone itself, with or without a network. */
export function voiceOfflineSide(
  side: Speaker,
  language: string,
  /** Undefined until it is known: then one may try. */
  status: Pick<SpeechCapability, 'state'> | undefined,
  failed: LiveTranslationState['speechUnavailable'],
  online: boolean,
): VoiceOfflineSideState {
  const state = status?.state;
  if (online && (state === 'downloadable' || state === 'pending'))
    return { ...HEARD, unavailable: true, needsDownload: true };
  if (state === 'unavailable')
    return { ...HEARD, unavailable: true, micBlocked: true, isHopeless: true };
  if (state === 'downloadable') return { ...HEARD, unavailable: true, micBlocked: true };
  if (failed?.speaker === side && failed.language === language)
    return { ...HEARD, unavailable: true, ...(failed.error && { loadError: failed.error }) };
  return HEARD;
}
