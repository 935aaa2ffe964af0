import type { CommandMatch, VoiceDestinationOption, VoiceTripOption } from '@/records/voiceCommand';
import type { TurnLanguageCheck } from '@/hearing/turns/checkTurnLanguage';

import type { CommandResult, OfflineReason, RoutingMode } from '../commands/command.types';

export type AudioCommandState =
  'idle' | 'listening' | 'transcribing' | 'matching' | 'executing' | 'error';

/** What a turn has to know of the traveller and their phone. It may change at any time. */
export interface TurnSettings {
  userId?: string;
  /** Of requests and of spoken answers, such as "en-US". */
  language?: string;
  /** Speaks answers without being asked. On unless turned off. */
  autoPlayAnswers?: boolean;
  /** Answers are only shown, until the traveller asks to hear one. */
  muted?: boolean;
  /** The phone is silent or on vibrate. */
  isSilent?: boolean;
}

/** What is told of a turn while it goes on. */
export interface TurnListener {
  onStateChange?: (state: AudioCommandState) => void;
  onPartialTranscript?: (text: string) => void;
  /** Another language was spoken than the chosen one. What was heard has been told anew. */
  onLanguageCorrected?: (correction: TurnLanguageCheck) => void;
  /** The answer begins to be written. */
  onAnswerBegun?: () => void;
  /** A request has come to its end, and nothing is left to choose. */
  onCommandExecuted?: (result: CommandResult) => void;
  /** Without a result the turn has failed before there was any. */
  onError?: (message: string, result?: CommandResult) => void;
  onTripSelectionNeeded?: (trips: VoiceTripOption[]) => void;
  onDestinationSelectionNeeded?: (places: VoiceDestinationOption[]) => void;
  onLoginNeeded?: (signInReason: string | undefined, result: CommandResult) => void;
  /** After one of the five above, whichever it was. */
  onResult?: (result: CommandResult) => void;
  onAnswerSpeakingStart?: () => void;
  onAnswerSpeakingEnd?: () => void;
  /** Nothing on this phone hears the language without a network. */
  onSpeechOfflineUnavailable?: (error: Error) => void;
}

export interface AudioCommandView {
  state: AudioCommandState;
  /** How the last request was understood. */
  routingMode: RoutingMode;
  offlineReason?: OfflineReason;
  /** False until the phone has told. */
  hasPermission: boolean;
  lastResult: CommandResult | null;
  /** What was said so far, and the words at its end that may still change. */
  partialText: string;
  partialPending: string;
  /** Set when another language was spoken than the chosen one. */
  languageCorrection: TurnLanguageCheck | null;
  /** The answer while it is written; null before and after. */
  answerPart: string | null;
  /** The same for the numbers below it. */
  whomToCall?: string;
  isSpeakingAnswer: boolean;
}

/** None of these fails: what goes wrong is told to the listener. */
export interface AudioCommandActions {
  start(): Promise<void>;
  /** Ends listening and carries out what was said. */
  stop(): Promise<void>;
  /** Ends listening and answers what was said; `language` when it was another than the chosen one. */
  stopToText(): Promise<{ text: string; language?: string }>;
  submitText(text: string, options?: { language?: string }): Promise<void>;
  cancel(): void;
  clearResult(): void;
  requestPermission(): Promise<boolean>;
  selectTrip(tripId: string): Promise<void>;
  selectDestination(stopKey: string): Promise<void>;
  /** Carries out the last request again, without understanding it anew. */
  rerunLastCommand(): Promise<void>;
  /** The same for a request of the history. */
  runMatch(match: CommandMatch, text: string): Promise<void>;
  /**
   * Nothing more is heard of the answer, also when it is still being written. A screen hands this to
   * `useStopAudioOnBlur`: stopping the voice alone would let the next sentence follow.
   */
  stopSpeaking(): Promise<void>;
  /** Aloud, also when answers are muted or the phone is silent. */
  replayAnswer(): void;
  speakText(text: string): void;
}

export type AudioCommand = AudioCommandView &
  AudioCommandActions & {
    /** Listening, or busy with a request. */
    isActive: boolean;
  };
