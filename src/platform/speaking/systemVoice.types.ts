/** A voice of the phone's own synthesiser. */
export interface SystemVoiceInfo {
  identifier: string;
  name: string;
  /** A tag such as "en-US"; some phones write "en_us". */
  language: string;
  /** "Default" or "Enhanced". */
  quality: string;
}

export interface Utterance {
  text: string;
  language?: string;
  /** The identifier of a voice; without one the phone chooses. */
  voice?: string;
  /** 1 is the normal speed, and the same for the pitch. */
  rate: number;
  pitch: number;
  onStart?: () => void;
}

/** The phone's own synthesiser. It says one thing at a time: whoever speaks stops it first. */
export interface SystemVoice {
  voices(): Promise<SystemVoiceInfo[]>;
  /** Ends with the speech, and fails with the synthesiser's own reason. */
  speak(utterance: Utterance): Promise<'done' | 'stopped'>;
  stop(): Promise<void>;
  /** Fails where the phone can't pause. */
  pause(): Promise<void>;
  resume(): Promise<void>;
  isSpeaking(): Promise<boolean>;
}
