import { join } from 'node:path';

import { dice } from '@/core/outbox/mortalPhone.testkit';
import { series } from '@/core/tools/series';
import { clock } from '@/platform/clock/clock';
import type { UserTrip } from '@/records/trip';
import type { User } from '@/records/user';
import { allDaysOf } from '@/trips/facts/tripDays';

import { createApp } from '../../../server/app';
import { openDatabase } from '../../../server/core/database';
import { openStates } from '../../../server/core/stateOf';
import { freshFolder } from '../../../server/testing/phone';
import { newestSign } from './newestSign';

const MINUTE = 60_000;
const load = jest.requireActual;
const never = new Promise<never>(() => undefined);
const lost = () => new TypeError('Network request failed');
const here = { latitude: 38.7, longitude: -9.1, accuracy: null };

/** In the same process, so that it shares the time of the test. */
function openBackend() {
  const { now } = clock;
  const database = openDatabase(join(freshFolder(), 'velmora.db'), now);
  const backend = { now, moveClock: () => undefined, database, planningTime: 0 };
  openStates(backend);
  const app = createApp(backend, { web: freshFolder(), dev: true });
  return async (method: string, path: string, body?: unknown, token = '') => {
    const headers = { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` };
    const sent = { method, headers, body: body && JSON.stringify(body) };
    return (await app.fetch(new Request(`http://localhost${path}`, sent as RequestInit))).json();
  };
}

async function openStorm(seed: number) {
  const roll = dice(seed);
  const below = (most: number) => Math.floor(roll() * most);
  const story = [`seed ${seed}`];
  const ask = openBackend();
  const { token, user } = await ask('POST', '/dev/sample', { name: 'maya' });
  const list = `/users/${user.id}/user_trip_preferences`;
  const { id: tripId } = (await ask('GET', list, undefined, token)).trips[0];
  const path = `${list}/${tripId}`;
  const link = await ask('POST', `${path}/enable_watch_over_me`, {}, token);

  /** Calls and check-ins that the backend has heard of. What a test notes of one belongs to it. */
  const heard = new Set<string>();
  const inTurn = series();
  const made: string[] = [];
  const undone = new Set<string>();
  /** By check-in: the calls that its traveller knew of. */
  const ends = new Map<string, string[]>();
  const standing = () => {
    const ended = [...ends].flatMap(([key, calls]) => (heard.has(key) ? calls : []));
    return [...heard].filter((key) => key.startsWith('sos') && !ended.includes(key));
  };
  const faults: unknown[] = [];
  const expectThat = (what: string, is: boolean, expected: boolean): void => {
    if (is !== expected) faults.push([what, is, ...story]);
  };

  async function lookAsWatcher(): Promise<void> {
    const { trip } = await ask('GET', `/watch/${link.watch_over_me_share_token}.json`);
    const isSos = newestSign(allDaysOf(trip))?.isSos ?? false;
    expectThat('watchers see a call', isSos, standing().length > 0);
  }

  function openPhone(name: string, ahead: number) {
    const stored = new Map<string, string>();
    let life = { id: 0, over: false };
    let isOnline = true;
    let isAsking = false;
    let isBusy = false;
    let trip: UserTrip;
    let app: ReturnType<typeof loadApp>;
    /** The calls that its traveller has heard of, and not ended. */
    let known = new Set<string>();

    function loadApp() {
      const mine = life;
      const alive = (run: () => void) => () => void (mine.over || run());
      const keep = async <T>(run: () => T) => (mine.over ? never : run());
      const now = () => clock.now() + ahead;
      jest.resetModules();
      jest.doMock('@/platform/clock/clock', () => ({
        clock: {
          ...clock,
          now,
          today: () => new Date(now()),
          after: (ms: number, run: () => void) => clock.after(ms, alive(run)),
          every: (ms: number, run: () => void) => clock.every(ms, alive(run)),
          wait: (ms: number) => new Promise<void>((done) => clock.after(ms, alive(done))),
        },
      }));
      jest.doMock('@/platform/storage/kv', () => ({
        kv: {
          get: (key: string) => keep(() => stored.get(key) ?? null),
          set: (key: string, value: string) => keep(() => void stored.set(key, value)),
          remove: (key: string) => keep(() => void stored.delete(key)),
          getMany: (keys: string[]) => keep(() => keys.map((key) => stored.get(key) ?? null)),
          keys: () => keep(() => [...stored.keys()]),
        },
      }));
      const network = load<typeof import('@/platform/network/network.node')>(
        '@/platform/network/network.node',
      );
      jest.doMock('@/platform/network/network', () => network);
      network.setNetwork({ connected: isOnline, reachable: isOnline });
      const { session } = load<typeof import('@/core/session/session')>('@/core/session/session');
      session.store.setState({ user: user as User });
      const client = load<typeof import('@/core/client/credentials')>('@/core/client/credentials');
      client.holdAuthToken(`${name}${mine.id}`);
      return {
        ...network,
        ...load<typeof import('./sos')>('./sos'),
        ...load<typeof import('./checkIns')>('./checkIns'),
        ...load<typeof import('./openCalls')>('./openCalls'),
        ...load<typeof import('./watchNews')>('./watchNews'),
        ...load<typeof import('@/trips/timing/tripDayNow')>('@/trips/timing/tripDayNow'),
      };
    }

    /** A trip that is over has a last day, on which a call can still be ended. */
    const traveller = () => {
      const last = app.openCalls.isOpen(trip) ? allDaysOf(trip).length : null;
      return { userId: user.id, tripId, dayIndex: app.tripDayNow(trip) ?? last };
    };
    const learn = () => (known = new Set([...standing(), ...known].filter((key) => !isOver(key))));
    /** Ended here, or heard to be. */
    const isOver = (key: string) =>
      undone.has(key) || endedHere.has(key) || (heard.has(key) && !standing().includes(key));
    const endedHere = new Set<string>();

    const phone = {
      async start() {
        life.over = true;
        life = { id: life.id + 1, over: false };
        isBusy = isAsking = false;
        app = loadApp();
        app.watchNews.subscribe(() => {});
        void app.sosSender.flush();
        void app.checkInSender.flush();
      },
      async online() {
        isOnline = true;
        app.setNetwork({ connected: true, reachable: true });
        void app.checkInSender.flush({ force: true });
      },
      async offline() {
        isOnline = false;
        app.setNetwork({ connected: false });
      },
      async look() {
        if (!isOnline) return;
        await inTurn(async () => {
          trip = { ...(await ask('GET', path, undefined, token)), type: 'user_trip' };
          learn();
        });
        await app.openCalls.end(tripId, []);
        expectThat(`${name} shows a call`, app.openCalls.isOpen(trip), known.size > 0);
      },
      async call({ undo = false } = {}) {
        const [mine, { openCalls: _, ...own }] = [life, app];
        if (
          isBusy ||
          !traveller().dayIndex ||
          /raised|sending/.test(own.newsOf('sos', tripId)?.state ?? '')
        )
          return;
        await own.raiseSos(traveller(), here);
        const { key } = own.newsOf('sos', tripId)!;
        made.push(key);
        known.add(key);
        story.push(`${name} calls: ${key}`);
        if (!undo) return;
        await clock.wait(below(6000));
        if (mine.over || own.newsOf('sos', tripId)?.key !== key) return;
        if (!(await own.undoSos(tripId))) return;
        undone.add(key);
        known.delete(key);
        story.push(`${name} takes it back`);
      },
      undo: () => phone.call({ undo: true }),
      async checkIn() {
        if (isBusy || !traveller().dayIndex) return;
        const mine = life;
        isBusy = isAsking = true;
        const calls = await app.openCalls.of(trip);
        isAsking = false;
        expectThat(`${name} asks`, calls.length > 0, known.size > 0);
        if (!calls.length || roll() < 0.6) {
          const done = app.checkIn(traveller(), here, calls);
          const { key } = app.newsOf('check_in', tripId)!;
          ends.set(key, [...known]);
          known.forEach((one) => endedHere.add(one));
          known.clear();
          story.push(`${name} checks in: ${key}, and ends ${ends.get(key)}`);
          await done;
        }
        if (!mine.over) isBusy = false;
      },
    };

    async function answer(id: number, address: string, init: RequestInit): Promise<Response> {
      const mine = id === life.id ? life : { over: true };
      const { pathname } = new URL(address);
      const reach = () => (mine.over ? never : isOnline || Promise.reject(lost()));
      await reach();
      if (roll() < storm.trouble) await clock.wait(below(3000));
      await reach();
      const fate = init.method === 'POST' && roll() < storm.trouble ? below(3) : null;
      if (fate === 0) return new Response('{}', { status: 500 });
      const body = init.body ? JSON.parse(String(init.body)) : undefined;
      if (fate === 2 && ends.has(body.client_key) && !heard.has(body.client_key)) {
        story.push(`${body.client_key} is refused`);
        for (const key of ends.get(body.client_key)!) {
          endedHere.delete(key);
          known.add(key);
        }
        ends.delete(body.client_key);
        return new Response('{"error":"No"}', { status: 422 });
      }
      const said = await inTurn(async () => {
        const answered = await ask(init.method ?? 'GET', pathname, body, token);
        if (body && !heard.has(body.client_key)) {
          const late = [...ends].some(
            ([key, calls]) => heard.has(key) && calls.includes(body.client_key),
          );
          heard.add(body.client_key);
          story.push(`heard of ${body.client_key}`);
          expectThat('a call is heard of after its end', late, false);
          await lookAsWatcher();
        } else if (isAsking && isOnline && !mine.over) learn();
        return answered;
      });
      await reach();
      if (fate === 1) throw lost();
      return new Response(JSON.stringify(said));
    }
    return Object.assign(phone, { answer });
  }

  const unheard = () => made.filter((key) => !heard.has(key) && !undone.has(key));
  const storm = { trouble: 0.25, roll, below, story, faults, unheard, lookAsWatcher };
  const phones = { A: openPhone('A', 0), B: openPhone('B', (below(241) - 120) * MINUTE) };
  globalThis.fetch = (address, init = {}) => {
    const [, name, id] = /(A|B)(\d+)$/.exec(new Headers(init.headers).get('Authorization') ?? '')!;
    return phones[name as 'A' | 'B'].answer(Number(id), String(address), init);
  };
  return Object.assign(storm, { phones: Object.values(phones) });
}

const first = Number(process.env.FROM ?? 1);

test.each(Array.from({ length: Number(process.env.STORMS ?? 6) }, (_, i) => first + i))(
  'a call for help stands for all until somebody ends it who knew of it: storm %i',
  async (seed) => {
    jest.spyOn(console, 'warn').mockImplementation();
    const storm = await openStorm(seed);
    const { phones, below, faults, story } = storm;
    for (const phone of phones) {
      await phone.start();
      await phone.look();
    }
    const events = ['call', 'call', 'undo', 'checkIn', 'checkIn', 'checkIn', 'look'] as const;
    const troubles = ['offline', 'online', 'start'] as const;
    for (let step = 0; step < 25; step++) {
      const event = [...events, ...troubles][below(events.length + troubles.length)];
      story.push(event);
      void phones[below(2)][event]();
      // Until the next moment, minutes, or hours in which the trip may end.
      await clock.advance(below([3000, 10_000, 5 * MINUTE, 300 * MINUTE][below(4)]));
    }
    storm.trouble = 0;
    story.push('calm');
    for (const phone of phones) await phone.online();
    for (let i = 0; i < 10; i++) await clock.advance(20_000);
    await storm.lookAsWatcher();
    for (const phone of phones) await phone.look();
    expect(faults).toEqual([]);
    expect(storm.unheard()).toEqual([]);
  },
);
