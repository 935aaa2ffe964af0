/** How the phone treats the app's sound. Both settings are the whole app's. */
export interface AudioMode {
  /** Through the loudspeaker, also while the phone is silent, over other apps and in the background. */
  playback(): Promise<void>;
  /** Lets the microphone be used beside playing, or no longer. */
  recording(on: boolean): Promise<void>;
}
