import { phoneTime } from './phoneTime';

/**
 * The app's time and timers. Everything that waits or asks for "now" does it here, so that tests
 * and the browser form can move time on instead of waiting for it. Dates go by the phone's clock,
 * which a traveller may set back; what waits or measures goes by one that only runs forward.
 */
type Timer = {
  /** By `running`. */
  due: number;
  every: number | null;
  run: () => void;
  stop?: () => void;
};

let ahead = 0;
let last = 0;
const timers = new Map<number, Timer>();

const now = (): number => phoneTime.date() + ahead;
const running = (): number => phoneTime.running() + ahead;

function arm(id: number, timer: Timer): void {
  timer.stop?.();
  // Longer waits than the platform can hold are armed again when they end.
  const wait = Math.min(Math.max(0, timer.due - running()), 2 ** 31 - 1);
  timer.stop = phoneTime.after(wait, () => fire(id));
}

function fire(id: number): void {
  const timer = timers.get(id);
  if (!timer) return;
  if (timer.due > running()) {
    if (!phoneTime.isHeld) return arm(id, timer);
    // Nothing but its end tells that time has passed.
    ahead += timer.due - running();
  }
  if (timer.every === null) timers.delete(id);
  else {
    timer.due = running() + timer.every;
    arm(id, timer);
  }
  timer.run();
}

function add(run: () => void, ms: number, every: number | null): () => void {
  const id = ++last;
  const timer: Timer = { due: running() + ms, every, run };
  timers.set(id, timer);
  arm(id, timer);
  return () => {
    timer.stop?.();
    timers.delete(id);
  };
}

/** Lets everything run that is ready, network answers and stored reads included. */
const settle = () => new Promise<void>((done) => setTimeout(done, 0));

export const clock = {
  /** The phone's time, for dates and for what is stored. */
  now,
  /** Milliseconds since some moment, for measuring how long something takes. Never to be stored. */
  running,
  /**
   * Whether less than `ms` have passed since then, by the phone's clock: that one also counts while
   * the phone sleeps. What seems to lie ahead is from before the clock was set back, and is old.
   */
  isWithin: (ms: number, then: number): boolean => then <= now() && now() - then < ms,
  today: () => new Date(now()),
  /** Runs once after `ms`. Answers what cancels it. */
  after: (ms: number, run: () => void) => add(run, ms, null),
  /** Runs every `ms` until cancelled. */
  every: (ms: number, run: () => void) => add(run, ms, ms),
  wait: (ms: number) => new Promise<void>((done) => void add(done, ms, null)),
  /** Moves time on and runs the timers on the way, each at its own moment. */
  async advance(ms: number): Promise<void> {
    const end = running() + ms;
    for (;;) {
      const next = [...timers].sort(([, a], [, b]) => a.due - b.due)[0];
      if (!next || next[1].due > end) break;
      ahead += Math.max(0, next[1].due - running());
      next[1].stop?.();
      fire(next[0]);
      await settle();
    }
    ahead += Math.max(0, end - running());
    timers.forEach((timer, id) => arm(id, timer));
    await settle();
  },
};
