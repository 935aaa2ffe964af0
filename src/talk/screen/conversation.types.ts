import type { VoiceDestinationOption, VoiceTripOption } from '@/records/voiceCommand';

import type { AudioCommandActions } from '../turn/audioCommand.types';
import type { RequireConsent } from './planRequests';

export interface ConversationState {
  /** What stands in the composer. */
  text: string;
  error: string | null;
  /** Shown while there is no error. */
  hint: string | null;
  /** What a request may have meant. */
  trips: readonly VoiceTripOption[] | null;
  places: readonly VoiceDestinationOption[] | null;
  /** A language that the phone would hear without a network, once its voice is downloaded. */
  voiceToGet: string | null;
  /** The turns are shown. */
  isOpen: boolean;
  /** The turn that was recorded last. */
  lastId: string | null;
}

/** What the conversation needs of the screen that shows it. */
export interface ConversationHands {
  audio: AudioCommandActions;
  requireConsent: RequireConsent;
  focusField: () => void;
  /** The newest turn stands at the end of the page. */
  showLatest: () => void;
  push: (path: string) => void;
  /** Puts one screen in place of another, if that one is still on top. */
  replace: (from: string, path: string) => void;
}
