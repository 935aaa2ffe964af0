export interface MediaVolume {
  /** From 0 to 1; null when the phone doesn't tell. */
  read(): Promise<number | null>;
  /** Shows the phone's own volume bar too. */
  set(volume: number): Promise<void>;
  /** Whether the phone is neither silent nor on vibrate. */
  ringsNormally(): Promise<boolean>;
  /** Hears when that may have changed. Answers what removes the listener. */
  onRinger(listener: () => void): () => void;
}
