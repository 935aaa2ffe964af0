/*
 * Runs a real outbox and sender through seeded random events: new wishes, changing users, lost
 * networks, failing answers, a killed app. Backend, storage and clock live in the test and outlast
 * each restart of the app. During the events `take` plays the backend, notes what arrives and
 * records each try that comes too early. After fifty steps the trouble ends, both users get time
 * to send what is left, and the notes are compared with what arrived.
 */
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';

import { ApiError } from '../client/apiError';
import { failureOf } from '../client/failure';
import { session } from '../session/session';
import { dice } from './mortalPhone.testkit';
import { newWaiting } from './newWaiting';
import { outbox } from './outbox';
import type { Waiting } from './outbox.types';
import { presentUser } from './presentUser';
import { createSender } from './sender';
import { backoffMs } from './sendingRules';

/** What a thing is to be from now on. No two values are the same, and later ones are higher. */
interface Change extends Waiting {
  /** Stays, whatever becomes of its key and its value. */
  id: number;
  thing: number;
  value: number;
  leader?: string;
  /** Under which key the backend knows it; else it is that of the entry. */
  sentAs?: string;
}

/** Whoever shares the phone, each with things of their own. */
const THINGS: Record<number, number[]> = { 1: [1, 2, 3], 2: [4, 5] };
/** What the backend has said no to is sent to it under another key. */
const REKEYED = 3;
const MINUTE = 60_000;
/**
 * What a killed app awaits: it never settles, so nothing after the await runs, as if the process
 * had ended.
 */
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
  // Goes from timer to timer instead of jumping to the end, so each callback sees its own time and
  // can set new timers within the span. With timers at 5 and 20 seconds, passing 10 runs the first
  // at 5 and leaves the second.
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
  session.store.setState({ user: { id: 1 } });

  let trouble = 0;
  let isTokenOver = false;
  /** By key, what the backend has taken. */
  const taken = new Map<string, number>();
  let done: { id: number; thing: number; value: number }[] = [];
  /** Of changes that were refused, and of those that follow them. */
  const lost = new Set<number>();
  /** They were on their way when they were discarded, or taken back. */
  const open = new Set<number>();
  const takenBack = new Set<number>();
  const followers: { id: number; leader: number }[] = [];
  // Goes down the whole chain: if 5 follows 4 and 4 follows 3, losing 3 loses all of them. It ends
  // because a leader's id is lower than its follower's.
  const lose = (gone: number): void => {
    lost.add(gone);
    for (const { id, leader } of followers) if (leader === gone) lose(id);
  };
  /** Until when each has to wait, and until when also if somebody has asked for it since. */
  const pauses = new Map<number, { since: number; until: number; soonest: number }>();
  const askedAt = new Map<number, number>();
  /** The backend has asked everybody to wait. */
  let calmUntil = 0;
  const wrong: string[] = [];
  let isLastChance = false;

  /** A key brings what it has brought first, however often it comes. */
  function take({ id, client_key, sentAs = client_key, thing, value, ...change }: Change): number {
    const now = clock.now();
    const pause = pauses.get(id);
    // Asked for at or after the failure, it may come from `soonest` on, else not before `until`.
    // Having asked before the failure changes nothing.
    const isAsked = pause && (askedAt.get(thing) ?? 0) >= pause.since;
    if (pause && !isLastChance && now < (isAsked ? pause.soonest : pause.until))
      wrong.push(`${value} at ${now}, and not at ${pause.until}`);
    if (!isLastChance && now < calmUntil) wrong.push(`${value} at ${now}, before ${calmUntil}`);
    const fail = (error: Error): never => {
      const { status } = failureOf(error);
      story.push(`${value} fails: ${error.message} ${status}`);
      // The others say nothing of the change itself.
      const soonest = now + ([null, 401, 425].includes(status) ? 0 : 5000);
      const until = now + backoffMs(change.attempts);
      pauses.set(id, { since: now, until, soonest });
      if ([429, 503].includes(status ?? 0)) calmUntil = until;
      throw error;
    };
    const silence = () => new TypeError('Network request failed');
    // It leaves with the token of whoever is there by then.
    if (presentUser() !== change.userId) return fail(new ApiError('Not yours', 404));
    if (isTokenOver) return fail(new ApiError('', 401));
    const isKnown = taken.has(sentAs);
    // Over some it fails each time, until somebody mends it.
    if (trouble && id % 5 === 0) return fail(new ApiError('', 500));
    // One roll decides. At trouble 1, below 0.25 the request is lost, below 0.7 it fails with a
    // status, below 0.75 a new key is refused, up to 0.8 it is taken and answered, and above that
    // it is taken but the answer is lost. At 1.4 the bands overlap so far that no try succeeds.
    const chance = roll();
    if (chance < trouble * 0.25) return fail(silence());
    // A known key never gets 409: `retried` would give thing 3 a new key for it, and the same
    // value would arrive twice.
    if (chance < trouble * 0.7)
      return fail(new ApiError('', pick([500, 502, 503, 429, 408, 401, 425, isKnown ? 500 : 409])));
    if (chance < trouble * 0.75 && !isKnown) {
      lose(id);
      story.push(`${value} is refused`);
      throw new ApiError('No', 422);
    }
    if (!isKnown) {
      taken.set(sentAs, value);
      done.push({ id, thing, value });
      story.push(`${value} arrives`);
    }
    if (chance > 1 - trouble * 0.2) return fail(silence());
    // For a known key this may be an older value. If 7 arrived, its answer was lost and the entry
    // was then changed to 12, the answer is still 7, and `sent` puts 12 in the list under a new
    // key.
    return taken.get(sentAs)!;
  }

  // The storage, as text. It lies outside `start`, so the next app finds what the killed one has
  // written.
  let list: string | null = null;
  let keys = 0;
  const newKey = () => `key ${++keys}`;

  function start() {
    const life = { over: false };
    // Looks twice: a dead app may start nothing any more, and one that dies right after a write
    // leaves the write behind but never learns of it.
    const unlessOver = async <T>(work: () => T): Promise<T> => {
      if (life.over) return NEVER;
      const result = work();
      await null;
      return life.over ? NEVER : result;
    };
    const send = async (change: Change): Promise<number> => {
      await unlessOver(() => undefined);
      // The backend acts here, before the answer travels for up to three turns. An app killed in
      // between never hears that its change was taken.
      const answer = take(change);
      await turns(Math.floor(roll() * 4));
      return unlessOver(() => answer);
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
      send,
      // Another value was wished for since the backend has heard of it.
      sent: async (now, answer) =>
        now.value === answer
          ? []
          : [
              {
                ...now,
                ...newWaiting(newKey()),
                userId: now.userId,
                id: now.value,
                sentAs: undefined,
              },
            ],
      // Sends it first, under its old key: whether or not an earlier try got through, the backend
      // then has it for certain and it can be removed. If that fails, nothing is removed here.
      async undo(change) {
        await send(change);
        story.push(`${change.value} is undone`);
        taken.delete(change.sentAs ?? change.client_key);
        done = done.filter(({ id }) => id !== change.id);
      },
      retried: ({ thing }, error) =>
        thing === REKEYED && failureOf(error).status === 409 ? { sentAs: newKey() } : {},
      isRefusal: (error) => [404, 422].includes(failureOf(error).status ?? 0),
    });
    return { life, box, sender: createSender([box]) };
  }

  let app = start();
  /** Of each thing, from the first wish to the last. */
  const wishes = new Map<number, { id: number; value: number }[]>();
  const wishesFor = (thing: number) => wishes.get(thing) ?? [];
  let values = 0;
  const myThings = (): number[] => THINGS[presentUser()!];
  const ask = (): void => {
    for (const thing of myThings()) askedAt.set(thing, clock.now());
    void app.sender.flush({ force: true });
  };
  const discard = async (isMeant: (change: Change) => boolean): Promise<void> => {
    // Noted before the discard, as a send under way may still arrive. Both id and value are kept,
    // because the entry that `sent` puts in place of a changed one takes the value as its id.
    for (const { id, value } of (await app.box.read()).filter(isMeant)) open.add(id).add(value);
    await app.box.discard(isMeant);
  };
  const events = {
    async change() {
      const thing = pick(myThings());
      const value = ++values;
      const entries = await app.box.read();
      const waiting = entries.findLast((one) => one.thing === thing);
      let isMerged = false;
      // A new wish overwrites the waiting entry with `put`, changes it with `edit`, or becomes an
      // entry of its own. If the entry has left since it was read, `edit` finds nothing and the
      // wish needs its own entry after all.
      if (waiting && roll() < 0.2) {
        // Also what was taken back, after all.
        const { removeAfterSync: _, ...former } = waiting;
        await app.box.put({ ...former, ...newWaiting(waiting.client_key), value });
        takenBack.delete(waiting.id);
        // Written anew, it goes at once.
        pauses.delete(waiting.id);
        isMerged = true;
      } else if (waiting && !waiting.removeAfterSync && roll() < 0.25)
        isMerged = !!(await app.box.edit(waiting.client_key, (one) => ({ ...one, value })));
      story.push(`${thing} is to be ${value}${isMerged ? ', in the same change' : ''}`);
      if (!isMerged) {
        const entry: Change = { ...newWaiting(newKey()), id: value, thing, value };
        const mine = entries.filter((one) => one.userId === entry.userId && !one.removeAfterSync);
        const leader = roll() < 0.3 ? pick(mine) : undefined;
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
      // A merged wish keeps the id of the entry it went into: after 3 is changed to 4, both wishes
      // have id 3, and taking back id 3 removes both.
      wishes.set(thing, [...wishesFor(thing), { value, id: isMerged ? waiting!.id : value }]);
      void app.sender.flush();
    },
    async takeBack() {
      const thing = pick(myThings());
      const last = wishesFor(thing).at(-1)?.id;
      if (followers.some(({ leader }) => leader === last)) return;
      const gone = await app.box.takeBack(({ id }) => id === last);
      if (!gone.length) return;
      story.push(`${last} is taken back`);
      takenBack.add(last!);
      wishes.set(
        thing,
        wishesFor(thing).filter(({ id }) => id !== last),
      );
    },
    /** Its session has expired, and somebody else signs in. */
    changeUser() {
      session.store.setState({ user: { id: 3 - presentUser()! } });
      ask();
    },
    async signOut() {
      const userId = presentUser()!;
      isLastChance = true;
      await Promise.race([app.sender.flush({ last: true }), turns(40)]);
      isLastChance = false;
      await discard((change) => change.userId === userId);
      events.changeUser();
    },
    deleteTrip: () => {
      const thing = pick(myThings());
      return discard((change) => change.thing === thing);
    },
    token: () => void (isTokenOver = !isTokenOver),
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
      // The short rest and the pause for everybody live only in the outbox's memory and end with
      // it. `nextAttemptAt` is stored, so `until` stays.
      for (const pause of pauses.values()) pause.soonest = 0;
      calmUntil = 0;
      app = start();
      ask();
    },
    // Up to three hours, squared so that short waits are likelier: a roll of 0.5 gives 45 minutes.
    wait: () => pass(roll() ** 2 * 180 * MINUTE),
    outage: () => void (trouble = pick([0, 0.5, 1, 1.4])),
  };
  for (let step = 0; step < 50; step++) {
    const name = roll() < 0.4 ? 'change' : pick(Object.keys(events) as (keyof typeof events)[]);
    if (name !== 'change') story.push(name);
    await events[name]();
    await turns(Math.floor(roll() * 10));
  }

  story.push('calm');
  trouble = 0;
  isTokenOver = false;
  // One round for each user, since a run sends only what belongs to the present one. The first may
  // use its full hour while the other's entries still fill the list.
  for (let left = Object.keys(THINGS).length; left > 0; left--) {
    events.changeUser();
    await events.online();
    for (let minute = 0; minute < 60 && list; minute++) {
      await turns(50);
      await pass(MINUTE);
    }
  }
  // The story stands on both sides so that a failed check prints what led to it.
  expect([story, list, wrong]).toEqual([story, null, []]);
  const arrived = done.map(({ value }) => value);
  expect([story, arrived]).toEqual([story, [...new Set(arrived)]]);
  const back = done.filter(({ id }) => takenBack.has(id) && !open.has(id));
  expect([story, back]).toEqual([story, []]);
  for (const { id, leader } of followers) {
    if (open.has(id) || open.has(leader) || takenBack.has(id)) continue;
    // Places in the order of arrival, -1 for what never came. A lost follower must have -1; any
    // other has to come after its leader, such as 5 after 2.
    const places = [leader, id].map((one) => done.findIndex((change) => change.id === one));
    if (lost.has(id)) expect([story, id, places[1]]).toEqual([story, id, -1]);
    else expect([story, id, places[0] < places[1]]).toEqual([story, id, true]);
  }
  for (const [thing, all] of wishes) {
    const own = done.filter((one) => one.thing === thing);
    const order = own.map(({ value }) => value);
    expect([story, thing, order]).toEqual([story, thing, order.toSorted((a, b) => a - b)]);
    const last = all.at(-1);
    const isOpen = (one: typeof last) => !!one && [one.id, one.value].some((id) => open.has(id));
    // What was wished for while the change was on its way goes by itself.
    if (last && ![last.id, last.value].some((id) => lost.has(id)) && !isOpen(last))
      expect([story, thing, own.findLast((one) => !isOpen(one))?.value]).toEqual([
        story,
        thing,
        last.value,
      ]);
  }
}

test('whatever happens, each change arrives once and in order, and none is sent before its time', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  // Seeds 1 to 300 by default. FROM=17 with STORMS=1 plays a single one again; the seed is the
  // first line of its story.
  const first = Number(process.env.FROM ?? 1);
  const count = Number(process.env.STORMS ?? 300);
  for (let seed = first; seed < first + count; seed++) await storm(seed);
});
