import { ENV } from '../client/env';
import { clock } from '@/platform/clock/clock';
import * as networkAdapter from '@/platform/network/network';
import { setNetwork } from '@/platform/network/network.node';

/** Numbers from 0 to 1, the same for the same seed. */
export function dice(seed: number): () => number {
  let state = seed * 7919 + 1;
  return () => (state = (state * 48271) % 2147483647) / 2147483647;
}

const never = new Promise<never>(() => undefined);
const turn = () => new Promise<void>((done) => setImmediate(done));

/** Storage that does nothing any more, and answers nobody, once its app is dead. */
export function mortal<T extends object>(storage: T, life: { over: boolean }): T {
  const calls = Object.entries(storage).map(([name, value]) => [
    name,
    typeof value !== 'function'
      ? value
      : (...given: unknown[]) => {
          if (life.over) return never;
          const answer = value(...given);
          // Such as a transfer, which can be stopped from outside.
          if (!(answer instanceof Promise)) return answer;
          return answer.then(
            (result) => (life.over ? never : result),
            (error) => (life.over ? never : Promise.reject(error)),
          );
        },
  ]);
  return Object.fromEntries(calls) as T;
}

/** A clock that wakes nobody any more once its app is dead: what has waited would go on, and end. */
export function mortalClock(life: { over: boolean }): typeof clock {
  const unlessOver = (run: () => void) => () => void (life.over || run());
  return {
    ...clock,
    after: (ms, run) => clock.after(ms, unlessOver(run)),
    every: (ms, run) => clock.every(ms, unlessOver(run)),
    wait: (ms) => new Promise((done) => void clock.after(ms, unlessOver(done))),
  };
}

/**
 * A phone whose app can be killed at any moment: what was stored stays, and what was under way never
 * ends. The app runs against a real backend, over a network that comes and goes.
 */
export function mortalPhone<App>(
  origin: string,
  storage: Record<'kv' | 'secrets' | 'files', object>,
  /** Requires the app's modules anew. */
  load: () => App,
) {
  let life = { over: false };
  let online = true;
  let underWay = 0;
  const send = globalThis.fetch;
  globalThis.fetch = async (address, init) => {
    // The test itself is always connected.
    if (!String(address).startsWith(ENV.API_URL)) return send(address, init);
    if (!online) throw new TypeError('Network request failed');
    underWay++;
    const answer = await send(String(address).replace(ENV.API_URL, origin), init).finally(
      () => underWay--,
    );
    if (!online) throw new TypeError('Network request failed');
    return answer;
  };

  function start(): App {
    life.over = true;
    life = { over: false };
    jest.resetModules();
    for (const name of ['kv', 'secrets', 'files'] as const)
      jest.doMock(`@/platform/${name === 'files' ? name : 'storage'}/${name}`, () => ({
        [name]: mortal(storage[name], life),
      }));
    const own = mortalClock(life);
    jest.doMock('@/platform/clock/clock', () => ({ clock: own }));
    jest.doMock('@/platform/network/network', () => networkAdapter);
    return load();
  }

  return {
    start,
    isOnline: () => online,
    connect(on: boolean): void {
      online = on;
      setNetwork({ connected: on, reachable: on });
    },
    /** Lets time pass until the work has ended. Answers null when the app is killed on the way. */
    async until<T>(work: Promise<T>, killAfter = Infinity): Promise<T | null> {
      let ended = false;
      const mark = () => void (ended = true);
      work.then(mark, mark);
      let quiet = 0;
      for (let turns = 0; !ended; turns++) {
        if (turns >= killAfter) return null;
        await turn();
        // Requests take real time. What waits for none of them waits for the clock.
        quiet = underWay ? 0 : quiet + 1;
        if (quiet % 400 === 399) await clock.advance(1000);
      }
      return work;
    },
    /** For the next test: nothing of this one goes on. */
    async end(): Promise<void> {
      life.over = true;
      globalThis.fetch = send;
      // Timers of the dead find nothing to do, but would keep the test from ending.
      await clock.advance(60 * 60_000);
    },
    /** Lets time pass in which every request has the time that it needs. */
    async calm(ms: number): Promise<void> {
      for (let left = ms; left > 0; left -= 4000) {
        await clock.advance(4000);
        for (let quiet = 0; quiet < 5; quiet = underWay ? 0 : quiet + 1) await turn();
      }
    },
    rest: async (turns: number): Promise<void> => {
      for (let i = 0; i < turns; i++) await turn();
    },
  };
}
