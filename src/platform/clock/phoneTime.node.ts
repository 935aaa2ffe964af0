const { now } = Date;
const begun = now();
/** However long the machine stands still, it counts as one of these. */
const STEP_MS = 100;

/** Stands still, however busy the machine is: time passes as timers end, and as a test lets it. */
export const phoneTime = {
  isHeld: true,
  /** A test may set another one. */
  date: (): number => (Date.now === now ? begun : Date.now()),
  running: (): number => 0,
  after(ms: number, run: () => void): () => void {
    let left = ms;
    // Nobody waits any more once the tests are over.
    const wait = () => setTimeout(goOn, Math.min(left, STEP_MS)).unref();
    function goOn() {
      left -= STEP_MS;
      if (left > 0) timer = wait();
      else run();
    }
    let timer = wait();
    return () => clearTimeout(timer);
  },
};
