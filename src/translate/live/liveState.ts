import { createStateStore } from '@/core/tools/createStateStore';
import type { Speaker, TranslationTurn } from '../kept/liveSession.types';

type TurnState = 'idle' | 'listening_user' | 'listening_other' | 'translating' | 'speaking';

export interface LiveTranslationState {
  /** A conversation is open. */
  isActive: boolean;
  userLanguage: string;
  otherLanguage: string;
  turns: TranslationTurn[];
  turnState: TurnState;
  /** Heard, and not yet part of a turn. */
  partialText: string;
  /** The phone listens to the other person without a button. */
  guideMode: boolean;
  ttsMuted: boolean;
  needsAssistantDownload?: boolean;
  /** Nothing on this phone hears the language now; `error` is why its model didn't start. */
  speechUnavailable?: { speaker: Speaker; language: string; error?: string };
  /**
   * Listening came to nothing for another reason, which can be shown as it is. `isRefused`: the
   * traveller doesn't allow the microphone.
   */
  listeningError?: { speaker: Speaker; message: string; isRefused: boolean };
  /** Nobody was heard, when there were so many turns. */
  missedTurn?: { speaker: Speaker; turns: number };
}

export const liveState = createStateStore<LiveTranslationState>(
  {
    isActive: false,
    userLanguage: 'en',
    otherLanguage: 'zh',
    turns: [],
    turnState: 'idle',
    partialText: '',
    guideMode: false,
    ttsMuted: true,
  },
  { name: 'LiveTranslation' },
);

/** What went wrong with an earlier try. */
export const NO_COMPLAINTS = {
  needsAssistantDownload: undefined,
  speechUnavailable: undefined,
  listeningError: undefined,
  missedTurn: undefined,
} satisfies Partial<LiveTranslationState>;

export interface Direction {
  sourceLanguage: string;
  targetLanguage: string;
}

export function directionOf(speaker: Speaker): Direction {
  const { userLanguage, otherLanguage } = liveState.state;
  return speaker === 'user'
    ? { sourceLanguage: userLanguage, targetLanguage: otherLanguage }
    : { sourceLanguage: otherLanguage, targetLanguage: userLanguage };
}
