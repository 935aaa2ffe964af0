export interface HearingOptions {
  /** Such as "en-US"; for a speech pack its own tag. */
  locale: string;
  /** Reports what is heard before it is certain. */
  partial?: boolean;
  /** Goes on after a final result, until it is stopped. */
  continuous?: boolean;
  /** Hears with an installed speech pack; nothing leaves the phone. */
  onDevice?: boolean;
  /** Names and words that are likely to be said. */
  phrases?: string[];
  /** How long a silence ends what is said, in milliseconds. */
  silence?: number;
  /** Hands over the sound as a file in the end, where the phone can do that. */
  keepSound?: boolean;
  /** Hears this recording in place of the microphone. */
  file?: string;
}

interface HeardText {
  text: string;
  /** Above 0 up to 1; null when the phone doesn't say. */
  confidence: number | null;
  final: boolean;
}

/**
 * `code` is one of "no-speech", "no-match", "network", "language-not-supported", "not-allowed",
 * "aborted" or another of the phone's own.
 */
export interface HearingError {
  code: string;
  message: string;
}

/** What one hearing reports. Nothing arrives after `end`, which comes once, also after an error. */
export interface HearingEvents {
  result?(heard: HeardText): void;
  error?(error: HearingError): void;
  /** How loud the microphone is, from 0 to 1. */
  level?(level: number): void;
  /** The recording that `keepSound` asked for. Whoever listens deletes it. */
  sound?(file: string): void;
  end?(): void;
}

export interface Hearing {
  /** The last words still arrive, then the end. */
  stop(): void;
  /** Nothing more than the end arrives. */
  abort(): void;
}

export type PackAnswer = 'download_success' | 'opened_dialog' | 'download_scheduled';

/** The phone's own speech recogniser. */
export interface SystemRecogniser {
  /** Whether the app may use the microphone. With `ask` the traveller is asked. */
  permission(options?: { ask?: boolean }): Promise<boolean>;
  /** Package names of the recognition services; empty when the phone has none. */
  services(): string[];
  /**
   * Answers at once. An earlier hearing that has not ended is aborted, and the new one begins after
   * it: each hearing gets its own events only.
   */
  start(options: HearingOptions, events: HearingEvents): Hearing;
  /** Whether speech packs can be installed, so that the phone hears without a network. */
  hasPacks(): boolean;
  packs(): Promise<{ offered: string[]; installed: string[] }>;
  installPack(locale: string): Promise<PackAnswer>;
}
