export interface ShortSound {
  /** Ends with the sound, or when it is stopped. */
  play(): Promise<void>;
  /** Back to the beginning, ready for the next time. */
  stop(): Promise<void>;
  /** Ends it, and gives the player back. */
  remove(): Promise<void>;
}
