import { join } from 'node:path';

import { dice, mortal, mortalClock } from '@/core/outbox/mortalPhone.testkit';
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

// A traveller has two phones, with clocks of their own. Their apps end, their network fails, and now
// and then the backend refuses something. All the while, everybody has to see the calls for help that
// stand: each until somebody ends it who knew of it.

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

/** What is true, whatever phones and backend make of it. Calls and check-ins go by their keys. */
function openTruth() {
  /** Without those that were taken back. */
  const calls = new Set<string>();
  /** By check-in: the calls that its traveller knew of. */
  const ends = new Map<string, string[]>();
  /** What the backend has heard of. */
  const heard = new Set<string>();
  const isEnded = (call: string) =>
    [...ends].some(([checkIn, ended]) => heard.has(checkIn) && ended.includes(call));
  const stands = (call: string) => heard.has(call) && !isEnded(call);
  return { calls, ends, heard, isEnded, stands };
}

async function openStorm(seed: number) {
  const roll = dice(seed);
  const below = (most: number) => Math.floor(roll() * most);
  const truth = openTruth();
  const story = [`seed ${seed}`];
  const faults: unknown[] = [];
  const expectThat = (what: string, is: boolean, expected: boolean): void => {
    if (is !== expected) faults.push([what, is, ...story]);
  };

  const ask = openBackend();
  const { token, user } = await ask('POST', '/dev/sample', { name: 'maya' });
  const list = `/users/${user.id}/user_trip_preferences`;
  const { id: tripId } = (await ask('GET', list, undefined, token)).trips[0];
  const path = `${list}/${tripId}`;
  const link = await ask('POST', `${path}/enable_watch_over_me`, {}, token);
  /** What the backend hears of belongs to what the test notes of it. */
  const inTurn = series();
  /** However often they come. */
  const refused = new Set<string>();

  async function lookAsWatcher(): Promise<void> {
    const { trip } = await ask('GET', `/watch/${link.watch_over_me_share_token}.json`);
    const isSos = newestSign(allDaysOf(trip))?.isSos ?? false;
    expectThat('watchers see a call', isSos, [...truth.calls].some(truth.stands));
  }

  /** The ways from each app that was started to the backend. Their number is its token. */
  const ways: ((address: string, init: RequestInit) => Promise<Response>)[] = [];
  globalThis.fetch = (address, init = {}) =>
    ways[Number(/\d+$/.exec(new Headers(init.headers).get('Authorization')!))](
      String(address),
      init,
    );

  function openPhone(name: string, ahead: number) {
    jest.resetModules();
    const { kv } = load<typeof import('@/platform/storage/kv')>('@/platform/storage/kv');
    let life = { over: false };
    let app: ReturnType<typeof loadApp>;
    let isOnline = true;
    let trip: UserTrip;
    /** Somebody who checks in does nothing else, and hears first which calls stand. */
    let isBusy = false;
    let isAsking = false;

    /** What the traveller has heard on this phone: of calls, and of their ends. */
    const known = new Set<string>();
    const over = new Set<string>();
    const checkIns: string[] = [];
    function learn(): void {
      for (const call of truth.calls) {
        if (truth.stands(call)) known.add(call);
        if (truth.isEnded(call)) over.add(call);
      }
    }
    const open = () =>
      [...known].filter(
        (call) =>
          truth.calls.has(call) &&
          !over.has(call) &&
          !checkIns.some((key) => truth.ends.get(key)?.includes(call)),
      );

    /** Whatever may happen on the way to the backend and back. */
    async function send(mine: typeof life, address: string, init: RequestInit): Promise<Response> {
      const pass = () => (mine.over ? never : isOnline || Promise.reject(lost()));
      const { method = 'GET' } = init;
      const body = init.body ? JSON.parse(String(init.body)) : undefined;
      const key: string = body?.client_key;
      await pass();
      if (roll() < storm.trouble) await clock.wait(below(3000));
      await pass();
      const trouble = method === 'POST' && roll() < storm.trouble ? below(3) : null;
      if (trouble === 0) return new Response('{}', { status: 500 });
      if (trouble === 1 && truth.ends.has(key) && !truth.heard.has(key)) refused.add(key);
      if (refused.has(key)) {
        // It comes once more with less, and only then the app gives up.
        if (!body.sent_at) truth.ends.delete(key);
        story.push(`${key} is refused`);
        return Response.json({ error: 'No' }, { status: 422 });
      }
      const answer = await inTurn(async () => {
        const said = await ask(method, new URL(address).pathname, body, token);
        if (key && !truth.heard.has(key)) {
          story.push(`heard of ${key}`);
          expectThat('a call is heard of after its end', truth.isEnded(key), false);
          truth.heard.add(key);
          await lookAsWatcher();
        } else if (isAsking && isOnline && !mine.over) learn();
        return said;
      });
      await pass();
      if (trouble === 2) throw lost();
      return new Response(JSON.stringify(answer));
    }

    function loadApp() {
      const mine = life;
      const now = () => clock.now() + ahead;
      jest.resetModules();
      jest.doMock('@/platform/clock/clock', () => ({
        clock: { ...mortalClock(mine), now, today: () => new Date(now()) },
      }));
      jest.doMock('@/platform/storage/kv', () => ({ kv: mortal(kv, mine) }));
      const network = load<typeof import('@/platform/network/network.node')>(
        '@/platform/network/network.node',
      );
      jest.doMock('@/platform/network/network', () => network);
      network.setNetwork({ connected: isOnline, reachable: isOnline });
      const { session } = load<typeof import('@/core/session/session')>('@/core/session/session');
      session.store.setState({ user: user as User });
      const client = load<typeof import('@/core/client/credentials')>('@/core/client/credentials');
      client.holdAuthToken(`${ways.push((address, init) => send(mine, address, init)) - 1}`);
      return {
        ...network,
        ...load<typeof import('./sos')>('./sos'),
        ...load<typeof import('./checkIns')>('./checkIns'),
        ...load<typeof import('./openCalls')>('./openCalls'),
        ...load<typeof import('./waitingEvents')>('./waitingEvents'),
        ...load<typeof import('./watchNews')>('./watchNews'),
        ...load<typeof import('@/trips/timing/tripDayNow')>('@/trips/timing/tripDayNow'),
      };
    }

    /** Null before the trip and after it. On its last day, a call can still be ended. */
    function traveller() {
      const last = app.standing(trip).length ? allDaysOf(trip).length : null;
      const dayIndex = app.tripDayNow(trip) ?? last;
      return dayIndex && !isBusy ? { userId: user.id, tripId, dayIndex } : null;
    }

    const phone = {
      async start() {
        life.over = true;
        life = { over: false };
        isBusy = isAsking = false;
        app = loadApp();
        // As if somebody looked: nobody needs a notice.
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
        const mine = life;
        await inTurn(async () => {
          trip = { ...(await ask('GET', path, undefined, token)), type: 'user_trip' };
          learn();
        });
        await app.readWaitingEvents();
        // The app may be writing down what was just answered.
        await clock.wait(1);
        if (mine.over) return;
        expectThat(`${name} shows a call`, app.standing(trip).length > 0, open().length > 0);
      },
      /** Answers its key. */
      async call(): Promise<string | undefined> {
        const [who, { newsOf, raiseSos }] = [traveller(), app];
        if (!who || /raised|sending/.test(newsOf('sos', tripId)?.state ?? '')) return;
        await raiseSos(who, here);
        const { key } = newsOf('sos', tripId)!;
        truth.calls.add(key);
        known.add(key);
        story.push(`${name} calls: ${key}`);
        return key;
      },
      async undo() {
        const [mine, { newsOf, undoSos }] = [life, app];
        const key = await phone.call();
        await clock.wait(below(6000));
        if (!key || mine.over || newsOf('sos', tripId)?.key !== key) return;
        if (!(await undoSos(tripId))) return;
        truth.calls.delete(key);
        story.push(`${name} takes it back`);
      },
      async checkIn() {
        const [mine, who] = [life, traveller()];
        if (!who) return;
        isBusy = isAsking = true;
        const calls = await app.openCalls.of(trip);
        isAsking = false;
        expectThat(`${name} asks`, calls.length > 0, open().length > 0);
        if (!calls.length || roll() < 0.6) {
          const done = app.checkIn(who, here, calls);
          const { key } = app.newsOf('check_in', tripId)!;
          truth.ends.set(key, open());
          checkIns.push(key);
          story.push(`${name} checks in: ${key}, and ends ${truth.ends.get(key)}`);
          await done;
        }
        if (!mine.over) isBusy = false;
      },
    };
    return phone;
  }

  const storm = { trouble: 0.25, below, story, faults, truth, lookAsWatcher };
  const phones = [openPhone('A', 0), openPhone('B', (below(241) - 120) * MINUTE)];
  return Object.assign(storm, { phones });
}

const first = Number(process.env.FROM ?? 1);

test.each(Array.from({ length: Number(process.env.STORMS ?? 6) }, (_, i) => first + i))(
  'a call for help stands for all until somebody ends it who knew of it: storm %i',
  async (seed) => {
    jest.spyOn(console, 'warn').mockImplementation();
    const storm = await openStorm(seed);
    const { phones, below, faults, story, truth } = storm;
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
    expect([...truth.calls].filter((call) => !truth.heard.has(call))).toEqual([]);
  },
);
