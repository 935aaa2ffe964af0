import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';

import { ApiError } from '../client/apiError';
import { failureOf } from '../client/failure';
import { session } from '../session/session';
import { dice } from './mortalPhone.testkit';
import { newWaiting } from './newWaiting';
import { outbox } from './outbox';
import type { Waiting } from './outbox.types';
import { createSender } from './sender';
import { backoffMs } from './sendingRules';

/** What a thing is to be from now on. No two values are the same, and later ones are higher. */
interface Change extends Waiting {
  /** Stays, whatever becomes of its key and its value. */
  id: number;
  thing: number;
  value: number;
  leader?: string;
}

const THINGS = [1, 2, 3];
/** What the backend has said no to is sent under another key. */
const REKEYED = 3;
const MINUTE = 60_000;
const NEVER = new Promise<never>(() => undefined);
const turns = async (count: number): Promise<void> => {
  for (let i = 0; i < count; i++) await new Promise(setImmediate);
};

/** Timers that need no real time. */
function ownClock() {
  let now = 1e12;
  let timers: { at: number; run: () => void }[] = [];
  jest.spyOn(clock, 'now').mockImplementation(() => now);
  jest.spyOn(clock, 'after').mockImplementation((ms, run) => {
    const timer = { at: now + ms, run };
    timers.push(timer);
    return () => void (timers = timers.filter((one) => one !== timer));
  });
  return async (ms: number): Promise<void> => {
    const end = now + ms;
    for (;;) {
      const next = timers.sort((a, b) => a.at - b.at)[0];
      if (!next || next.at > end) break;
      now = Math.max(now, next.at);
      timers.shift();
      next.run();
      await turns(12);
    }
    now = end;
  };
}

async function storm(seed: number): Promise<void> {
  const roll = dice(seed);
  const pick = <T>(list: readonly T[]): T => list[Math.floor(roll() * list.length)];
  const story: string[] = [`seed ${seed}`];
  const pass = ownClock();
  setNetwork({ connected: true });

  let trouble = 0;
  /** By key, what the backend has taken. */
  const taken = new Map<string, number>();
  const done: { id: number; thing: number; value: number }[] = [];
  /** Of changes that were refused, and of those that follow them. */
  const lost = new Set<number>();
  const followers: { id: number; leader: number }[] = [];
  const lose = (gone: number): void => {
    lost.add(gone);
    for (const { id, leader } of followers) if (leader === gone) lose(id);
  };
  /** Until when each has to wait, and until when also if somebody has asked for it since. */
  const pauses = new Map<number, { since: number; until: number; soonest: number }>();
  const askedAt = new Map<number, number>();
  const hasty: string[] = [];

  /** A key brings what it has brought first, however often it comes. */
  function take({ id, client_key, thing, value, attempts }: Change): number {
    const now = clock.now();
    const pause = pauses.get(id);
    const isAsked = pause && (askedAt.get(thing) ?? 0) >= pause.since;
    if (pause && now < (isAsked ? pause.soonest : pause.until))
      hasty.push(`${value} at ${now}, and not at ${pause.until}`);
    const fail = (error: Error): never => {
      const isAnswered = failureOf(error).status !== null;
      story.push(`${value} fails: ${error.message} ${failureOf(error).status}`);
      const soonest = now + (isAnswered ? 5000 : 0);
      pauses.set(id, { since: now, until: now + backoffMs(attempts), soonest });
      throw error;
    };
    const silence = () => new TypeError('Network request failed');
    const isKnown = taken.has(client_key);
    // Over some it fails each time, until somebody mends it.
    if (trouble && id % 5 === 0) return fail(new ApiError('', 500));
    const chance = roll();
    if (chance < trouble * 0.25) return fail(silence());
    if (chance < trouble * 0.7)
      return fail(new ApiError('', pick([500, 502, 503, 429, 408, 401, 425, isKnown ? 500 : 409])));
    if (chance < trouble * 0.75 && !isKnown) {
      lose(id);
      story.push(`${value} is refused`);
      throw new ApiError('No', 422);
    }
    if (!isKnown) {
      taken.set(client_key, value);
      done.push({ id, thing, value });
      story.push(`${value} arrives`);
    }
    if (chance > 1 - trouble * 0.2) return fail(silence());
    return taken.get(client_key)!;
  }

  let list: string | null = null;
  let keys = 0;
  const newKey = () => `key ${++keys}`;

  function start() {
    const life = { over: false };
    const unlessOver = async <T>(work: () => T): Promise<T> => {
      if (life.over) return NEVER;
      const result = work();
      await null;
      return life.over ? NEVER : result;
    };
    const box = outbox<Change, number>({
      name: 'Storm',
      stored: {
        get: () => unlessOver(() => JSON.parse(list ?? 'null') as Change[] | null),
        set: (entries) => unlessOver(() => void (list = JSON.stringify(entries))),
        remove: () => unlessOver(() => void (list = null)),
      },
      lane: ({ thing }) => thing,
      follows: ({ leader }) => leader,
      async send(change) {
        await unlessOver(() => undefined);
        const answer = take(change);
        await turns(Math.floor(roll() * 4));
        return unlessOver(() => answer);
      },
      // Another value was wished for since the backend has heard of it.
      sent: async (now, answer) =>
        now.value === answer ? [] : [{ ...now, ...newWaiting(newKey()), id: now.value }],
      retried: ({ thing }, error) =>
        thing === REKEYED && failureOf(error).status === 409 ? { client_key: newKey() } : {},
      isRefusal: (error) => failureOf(error).status === 422,
    });
    return { life, box, sender: createSender([box]) };
  }

  let app = start();
  const wanted = new Map<number, { id: number; value: number }>();
  let values = 0;
  const ask = (): void => {
    for (const thing of THINGS) askedAt.set(thing, clock.now());
    void app.sender.flush({ force: true });
  };
  const events = {
    async change() {
      const thing = pick(THINGS);
      const value = ++values;
      const entries = await app.box.read();
      const waiting = entries.findLast((one) => one.thing === thing);
      let isMerged = false;
      if (waiting && roll() < 0.2) {
        await app.box.put({ ...waiting, ...newWaiting(waiting.client_key), value });
        isMerged = true;
      } else if (waiting && roll() < 0.25)
        isMerged = !!(await app.box.edit(waiting.client_key, (one) => ({ ...one, value })));
      story.push(`${thing} is to be ${value}${isMerged ? ', in the same change' : ''}`);
      if (!isMerged) {
        const entry: Change = { ...newWaiting(newKey()), id: value, thing, value };
        const leader = roll() < 0.3 ? pick(entries) : undefined;
        if (leader && leader.thing !== REKEYED) {
          entry.leader = leader.client_key;
          followers.push({ id: value, leader: leader.id });
          story.push(`${value} follows ${leader.value}`);
        }
        if (roll() < 0.5) {
          askedAt.set(thing, clock.now());
          void app.box.deliver(entry, 1000);
          await turns(1);
        } else await app.box.put(entry);
      }
      wanted.set(thing, { value, id: isMerged ? waiting!.id : value });
      void app.sender.flush();
    },
    offline: () => setNetwork({ connected: false }),
    async online() {
      setNetwork({ connected: true });
      // More than one room hears of it.
      ask();
      await turns(Math.floor(roll() * 20));
      ask();
    },
    kill() {
      app.life.over = true;
      for (const pause of pauses.values()) pause.soonest = 0;
      app = start();
      ask();
    },
    wait: () => pass(roll() ** 2 * 180 * MINUTE),
    outage: () => void (trouble = pick([0, 0.5, 1, 1.4])),
  };
  for (let step = 0; step < 40; step++) {
    const name = roll() < 0.4 ? 'change' : pick(Object.keys(events) as (keyof typeof events)[]);
    if (name !== 'change') story.push(name);
    await events[name]();
    await turns(Math.floor(roll() * 10));
  }

  story.push('calm');
  trouble = 0;
  await events.online();
  for (let minute = 0; minute < 60 && list; minute++) {
    await turns(50);
    await pass(MINUTE);
  }
  expect([story, list, hasty]).toEqual([story, null, []]);
  const arrived = done.map(({ value }) => value);
  expect([story, arrived]).toEqual([story, [...new Set(arrived)]]);
  for (const { id, leader } of followers) {
    const places = [leader, id].map((one) => done.findIndex((change) => change.id === one));
    if (lost.has(id)) expect([story, id, places[1]]).toEqual([story, id, -1]);
    else expect([story, id, places[0] < places[1]]).toEqual([story, id, true]);
  }
  for (const [thing, last] of wanted) {
    const own = done.filter((one) => one.thing === thing).map(({ value }) => value);
    expect([story, thing, own]).toEqual([story, thing, own.toSorted((a, b) => a - b)]);
    // What was wished for while the change was on its way goes by itself.
    if (!lost.has(last.id) && !lost.has(last.value))
      expect([story, thing, own.at(-1)]).toEqual([story, thing, last.value]);
  }
}

test('whatever happens, each change arrives once and in order, and none is sent before its time', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  session.store.setState({ user: { id: 1 } });
  const first = Number(process.env.FROM ?? 1);
  const count = Number(process.env.STORMS ?? 300);
  for (let seed = first; seed < first + count; seed++) await storm(seed);
});
