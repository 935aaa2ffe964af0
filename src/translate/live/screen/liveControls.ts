import type { Speaker } from '@/translate/kept/liveSession.types';

import type { LiveTranslationState } from '../liveState';
import type { VoiceOfflineSideState } from './voiceOfflineSide';

interface MicControl {
  look: 'mic' | 'stop' | 'blocked' | 'download';
  disabled: boolean;
}

type Voices = Record<Speaker, VoiceOfflineSideState>;

const BUSY = ['translating', 'speaking'];

/** What can be pressed at the foot of the screen: one thing is heard or said at a time. */
export function liveControls(
  { turnState, guideMode }: Pick<LiveTranslationState, 'turnState' | 'guideMode'>,
  voices: Voices,
) {
  const isBusy = BUSY.includes(turnState);
  const isListening = turnState === 'listening_user' || turnState === 'listening_other';

  function mic(side: Speaker): MicControl {
    // Whatever else has changed, who speaks can always end it.
    if (turnState === `listening_${side}` && !guideMode) return { look: 'stop', disabled: false };
    const { micBlocked, needsDownload } = voices[side];
    return {
      look: micBlocked ? 'blocked' : needsDownload ? 'download' : 'mic',
      disabled: isBusy || isListening || guideMode || micBlocked,
    };
  }

  return {
    user: mic('user'),
    other: mic('other'),
    keyboard: { disabled: isBusy || isListening || guideMode },
    guide: {
      isOn: guideMode,
      disabled: !guideMode && (isBusy || isListening || voices.other.micBlocked),
    },
  };
}

export type LiveControls = ReturnType<typeof liveControls>;
