/** Films the screen, without sound. One recording at a time. */
export interface ScreenRecorder {
  isThere: boolean;
  /**
   * Answers false when the traveller would rather not. `onEnd` hears of a recording that was ended
   * from outside; what there is of it is still to be had from `stop`.
   */
  start(onEnd: () => void): Promise<boolean>;
  /** The video, which belongs to the caller, or null when there is none. */
  stop(): Promise<string | null>;
}
