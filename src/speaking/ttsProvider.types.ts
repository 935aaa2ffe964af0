import type { playSpeech } from './playSpeech';
import type { VoiceVersion } from './voiceCatalog';

/** "kokoro" speaks with the downloaded voices, "system" with the phone's own. */
export type VoiceBackend = 'kokoro' | 'system';

export interface TtsSpeakOptions {
  /** A tag such as "en" or "en-US". */
  language?: string;
  /** A voice of the catalogue. */
  voiceId?: string;
  /** A speaker of the model, in place of a voice. */
  speakerId?: number;
  modelVersion?: VoiceVersion;
  /** 1 is the normal speed. */
  rate?: number;
  /** Of the phone's own voice. */
  pitch?: number;
  /** Asks for one of them, whether or not it knows the language best. */
  backend?: VoiceBackend;
  /** How the downloaded voices are heard. */
  play?: typeof playSpeech;
  /** Comes a second time when the phone's own voice takes over. */
  onStart?: () => void;
  onDone?: () => void;
  onError?: (error: Error) => void;
  /** Only the phone's own voice reports this. */
  onStopped?: () => void;
}
