const pause = () => new Promise((resolve) => setTimeout(resolve, 20));

/** Does what takes a while in steps that let other calls through. */
export async function inSteps(steps: (() => unknown)[]): Promise<void> {
  for (const step of steps) {
    await pause();
    step();
  }
}
