// The phone's JavaScript thread: one thing after the other, in a time that a journey can move on.
import { moveDate } from '../../tools/lib/day.cjs';

const { clearTimeout, performance, setTimeout } = globalThis;
const FRAME_MS = 16;
/** A busy machine takes so many times as long to answer a call as a backend does. */
const SLOWER = 10;

/** `ahead` milliseconds before the time of this machine. */
export function createThread({ ahead, crash }) {
  let moved = 0;
  let calls = 0;
  let looked = performance.now();
  let time = looked;
  /** While calls are open, time passes slowly, lest the app gives them up. */
  function now() {
    const before = looked;
    looked = performance.now();
    time += (looked - before) / (calls ? SLOWER : 1);
    return time;
  }
  function move(ms) {
    moved += ms;
    time += ms;
  }
  moveDate(ahead);
  // Is asked anew for each date.
  moveDate({ valueOf: () => moved });

  /** An error that nobody catches goes to React Native's handler, as on the phone. */
  const guarded =
    (fn, where) =>
    (...args) => {
      try {
        return fn(...args);
      } catch (error) {
        const handler = globalThis.ErrorUtils?.getGlobalHandler?.();
        if (handler) handler(error, true);
        else crash(error, where);
      }
    };

  const waiting = new Map();
  let last = 0;
  const clear = (id) => {
    clearTimeout(waiting.get(id)?.handle);
    waiting.delete(id);
  };
  function arm(timer) {
    clearTimeout(timer.handle);
    const left = Math.min(Math.max(0, timer.due - now()), 2 ** 31 - 1);
    timer.handle = setTimeout(fire, left, timer);
  }
  function fire(timer) {
    // Time has passed slowly, or it is more than some weeks, which Node can't wait.
    if (timer.due > now()) return arm(timer);
    if (timer.every === null) waiting.delete(timer.id);
    else {
      timer.due = now() + Math.max(1, timer.every);
      arm(timer);
    }
    timer.run();
  }
  function add(fn, ms, every, args) {
    if (typeof fn !== 'function') return 0;
    const timer = { id: (last += 1), due: now() + (Number(ms) || 0), every };
    timer.run = guarded(() => fn(...args), 'timer');
    waiting.set(timer.id, timer);
    arm(timer);
    return timer.id;
  }
  const timers = {
    setTimeout: (fn, ms, ...args) => add(fn, ms, null, args),
    setInterval: (fn, ms, ...args) => add(fn, ms, Number(ms) || 0, args),
    clearTimeout: clear,
    clearInterval: clear,
  };
  const settle = () => new Promise((done) => setTimeout(done, 0));

  return {
    guarded,
    now,
    timers,
    /** `call` is a request of Node's. */
    slowDuring(call) {
      const count = (by) => {
        now();
        calls += by;
      };
      count(1);
      call.once('close', () => count(-1));
    },
    /** Pictures are drawn in the time of this machine: hours would have too many of them. */
    nextFrame: (fn) =>
      Number(
        setTimeout(
          guarded(() => fn(now()), 'frame'),
          FRAME_MS,
        ),
      ),
    soon: (fn, where) => void setTimeout(guarded(fn, where), 0),
    /** Moves time on, and runs what waits on the way at its own moment. */
    async advance(ms) {
      const end = now() + ms;
      for (;;) {
        const next = [...waiting.values()].reduce(
          (first, one) => (first?.due <= one.due ? first : one),
          null,
        );
        if (!next || next.due > end) break;
        move(Math.max(0, next.due - now()));
        clearTimeout(next.handle);
        fire(next);
        await settle();
      }
      move(Math.max(0, end - now()));
      waiting.forEach(arm);
      await settle();
    },
  };
}

/** React asks it for time to work. */
export function createScheduler(timers, now) {
  return {
    unstable_scheduleCallback(priority, callback, options) {
      const task = { callback };
      const run = () => {
        const work = task.callback;
        if (!work) return;
        task.callback = null;
        const rest = work(false);
        if (typeof rest !== 'function') return;
        task.callback = rest;
        timers.setTimeout(run, 0);
      };
      timers.setTimeout(run, options?.delay ?? 0);
      return task;
    },
    unstable_cancelCallback: (task) => void (task.callback = null),
    unstable_shouldYield: () => false,
    unstable_requestPaint() {},
    unstable_now: now,
    unstable_getCurrentPriorityLevel: () => 3,
    unstable_ImmediatePriority: 1,
    unstable_UserBlockingPriority: 2,
    unstable_NormalPriority: 3,
    unstable_LowPriority: 4,
    unstable_IdlePriority: 5,
  };
}
