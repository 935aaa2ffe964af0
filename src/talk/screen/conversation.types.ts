import type { VoiceDestinationOption, VoiceTripOption } from '@/records/voiceCommand';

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
  requireConsent: RequireConsent;
  focusField: () => void;
  /** From now on the newest turn is waited for, wherever on the page the traveller is. */
  awaitLatest: () => void;
  /** The newest turn stands at the end of the page. `isSeen`: the traveller is looking at it. */
  showLatest: (isSeen: boolean) => void;
}
