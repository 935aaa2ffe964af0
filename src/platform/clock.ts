/**
 * The app's time and timers. Everything that waits or asks for "now" does it here, so that tests
 * and the browser form can move time on instead of waiting for it.
 */
type Timer = {
  due: number;
  every: number | null;
  run: () => void;
  handle?: ReturnType<typeof setTimeout>;
};

let ahead = 0;
let last = 0;
const timers = new Map<number, Timer>();

const now = (): number => Date.now() + ahead;

function arm(id: number, timer: Timer): void {
  clearTimeout(timer.handle);
  // Longer waits than the platform can hold are armed again when they end.
  const wait = Math.min(Math.max(0, timer.due - now()), 2 ** 31 - 1);
  timer.handle = setTimeout(() => fire(id), wait);
}

function fire(id: number): void {
  const timer = timers.get(id);
  if (!timer) return;
  if (timer.due > now()) return arm(id, timer);
  if (timer.every === null) timers.delete(id);
  else {
    timer.due = now() + timer.every;
    arm(id, timer);
  }
  timer.run();
}

function add(run: () => void, ms: number, every: number | null): () => void {
  const id = ++last;
  const timer: Timer = { due: now() + ms, every, run };
  timers.set(id, timer);
  arm(id, timer);
  return () => {
    clearTimeout(timer.handle);
    timers.delete(id);
  };
}

/** Lets everything run that is ready, network answers and stored reads included. */
const settle = () => new Promise<void>((done) => setTimeout(done, 0));

export const clock = {
  now,
  today: () => new Date(now()),
  /** Runs once after `ms`. Answers what cancels it. */
  after: (ms: number, run: () => void) => add(run, ms, null),
  /** Runs every `ms` until cancelled. */
  every: (ms: number, run: () => void) => add(run, ms, ms),
  wait: (ms: number) => new Promise<void>((done) => void add(done, ms, null)),
  /** Moves time on and runs the timers on the way, each at its own moment. */
  async advance(ms: number): Promise<void> {
    const end = now() + ms;
    for (;;) {
      const next = [...timers].sort(([, a], [, b]) => a.due - b.due)[0];
      if (!next || next[1].due > end) break;
      ahead += Math.max(0, next[1].due - now());
      clearTimeout(next[1].handle);
      fire(next[0]);
      await settle();
    }
    ahead += Math.max(0, end - now());
    timers.forEach((timer, id) => arm(id, timer));
    await settle();
  },
};
