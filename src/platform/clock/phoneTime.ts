/** What the phone says of the time. */
export const phoneTime = {
  isHeld: false,
  date: (): number => Date.now(),
  /** Only runs forward. */
  running: (): number => Math.floor(performance.now()),
  after(ms: number, run: () => void): () => void {
    const timer = setTimeout(run, ms);
    return () => clearTimeout(timer);
  },
};
