import type { TurnAudio } from './turnAudio';

/**
 * "command" hears best with a network. The other two stay on the phone, so that a conversation
 * doesn't break off with the network; "translation-duplex" waits less for the end of a sentence.
 */
export type CaptureProfile = 'command' | 'translation' | 'translation-duplex';

interface RecognitionResult {
  text: string;
  confidence: number;
  language: string;
}

export interface SpeechTurnOptions {
  /** Such as "en-US". */
  language?: string;
  optimizeFor?: CaptureProfile;
  /** Keeps what is recorded. */
  audio?: TurnAudio | null;
  onPartialResult?: (result: RecognitionResult) => void;
  onFinalResult?: (result: RecognitionResult) => void;
  /** Listening goes on anew in the middle of it: what comes next doesn't hold what came before. */
  onRestart?: () => void;
  onError?: (error: Error) => void;
  /** Comes once, and last, unless the turn was aborted or never began. */
  onEnd?: () => void;
}

/** One time that somebody speaks. */
export interface SpeechTurn {
  /** Fails when the turn can't begin. */
  started: Promise<void>;
  isOver(): boolean;
  /** The microphone goes off; the last words still arrive. Ends with the turn. */
  stop(): Promise<void>;
  /** Drops what has not been delivered. Nobody is called any more. */
  abort(): void;
}

/** What a session is to hear, and how. */
export interface Hearable {
  profile: CaptureProfile;
  audio?: TurnAudio | null;
}

/** What hears a turn, or a part of it: the phone's recogniser or the app's own models. */
export interface HearingSession {
  stop(): void;
  abort(): void;
}

export interface SessionEvents {
  partial(text: string, confidence: number): void;
  final(text: string, confidence: number): void;
  restarted(): void;
  /** Comes once and last, with what went wrong. */
  ended(error: SessionFailure | null): void;
}

export type SessionFailure = Error & { code?: string };
