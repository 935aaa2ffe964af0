/** Ends a download that was stopped on purpose. No failure: what has arrived stays. */
export class DownloadPaused extends Error {
  override name = 'DownloadPaused';
  constructor() {
    super('Download paused');
  }
}

/** Lets a download be stopped wherever it stands. */
export function stopButton() {
  let press!: () => void;
  const pressed = new Promise<void>((done) => (press = done));
  let isPressed = false;
  const check = () => {
    if (isPressed) throw new DownloadPaused();
  };
  return {
    press: () => {
      isPressed = true;
      press();
    },
    pressed,
    check,
    /** Waits for something that may go on by itself after the stop. */
    async orStop<T>(work: Promise<T>): Promise<T> {
      const answer = await Promise.race([work, pressed]);
      check();
      return answer as T;
    },
  };
}

export type StopButton = ReturnType<typeof stopButton>;
