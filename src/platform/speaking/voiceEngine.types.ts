export interface VoiceSettings {
  /** Its number among those of the model. */
  speaker: number;
  /** 1 is the normal speed. */
  speed: number;
}

/** A voice model in memory, with a player for what it says. */
export interface LoadedVoices {
  sampleRate: number;
  startPlayer(): Promise<void>;
  /** Ends when the player has taken the samples, which may be long before they are heard. */
  write(samples: ArrayLike<number>): Promise<void>;
  stopPlayer(): Promise<void>;
  /** Hands over the sound piece by piece. Ends with the last one, or after `cancel`. */
  generate(
    text: string,
    settings: VoiceSettings,
    onSamples: (samples: ArrayLike<number>) => void,
  ): Promise<void>;
  cancel(): Promise<void>;
  destroy(): Promise<void>;
}

/** Speaks with voice models on the phone. */
export interface VoiceEngine {
  /**
   * A folder with model.onnx, voices.bin, tokens.txt, lexicon.txt, espeak-ng-data and rules for
   * Chinese numbers.
   */
  load(folder: string): Promise<LoadedVoices>;
}
