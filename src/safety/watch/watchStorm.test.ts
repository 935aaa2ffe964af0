import { join } from 'node:path';
import Database from 'libsql';

import { dice, mortalPhone } from '@/core/outbox/mortalPhone.testkit';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { kv } from '@/platform/storage/kv';
import { secrets } from '@/platform/storage/secrets';
import type { User } from '@/records/user';

import { freshFolder, openPhone, startTestServer } from '../../../server/testing/phone';

/** `FROM=149 STORMS=1` plays one of them again. */
const FIRST = Number(process.env.FROM ?? 1);
const STORMS = Number(process.env.STORMS ?? 6);
const STEPS = 40;

function loadApp() {
  const load = jest.requireActual;
  const { session } = load<typeof import('@/core/session/session')>('@/core/session/session');
  load<typeof import('../start')>('../start').startSafety();
  return {
    session,
    ...load<typeof import('./sos')>('./sos'),
    ...load<typeof import('./checkIns')>('./checkIns'),
  };
}

let end = async () => {};
afterEach(() => end());

test.each(Array.from({ length: STORMS }, (_, i) => FIRST + i))(
  'whatever happens, each call for help arrives once and from whoever has made it: storm %i',
  async (seed) => {
    jest.spyOn(console, 'warn').mockImplementation();
    const roll = dice(seed);
    const pick = <T>(all: readonly T[]): T => all[Math.floor(roll() * all.length)];
    const data = freshFolder();
    const server = await startTestServer({ data });
    const backend = openPhone(server.origin);
    const names = ['maya', 'layla'];
    const signedIn = async (name: string) => {
      const { token, user } = (await backend.post('/dev/sample', { name })) as {
        token: string;
        user: User;
      };
      const { trips } = await openPhone(server.origin, token).get(
        `/users/${user.id}/user_trip_preferences`,
      );
      return { name, token, user, tripId: trips[0].id as number };
    };
    const phone = mortalPhone(server.origin, { kv, secrets, files }, loadApp);
    end = async () => {
      await phone.end();
      await kv.removeMany(await kv.keys());
      await server.close();
    };
    const story: string[] = [`seed ${seed}`];
    let app = phone.start();
    await phone.until(app.session.start());
    let who = await signedIn(names[0]);
    const enter = async (name: string) => {
      who = await signedIn(name);
      await phone.until(app.session.signIn(who.token, who.user));
    };
    await enter(names[0]);

    /** By its place, which no two have: what has to arrive, and of whom. */
    const due = new Map<number, { kind: string; tripId: number }>();
    const undone = new Set<number>();
    let places = 0;
    const misbehave = (rule: object) =>
      backend.post('/dev/misbehave', { match: '^/users/.*(sos|check_in)', times: 1, ...rule });
    const restart = async () => {
      app = phone.start();
      await phone.until(app.session.start());
    };
    /** An app that dies before it has stored anything has promised nothing. */
    const act = async (work: () => Promise<unknown>, done: () => void) => {
      const killAfter = roll() < 0.2 ? Math.floor(roll() * 40) : Infinity;
      if (
        (await phone.until(
          work().then(() => true),
          killAfter,
        )) !== null
      )
        return done();
      story.push('killed meanwhile');
      await restart();
    };
    const traveller = () => ({ userId: who.user.id, tripId: who.tripId, dayIndex: 1 });
    const events: Record<string, () => Promise<unknown>> = {
      async sos() {
        const { tripId } = who;
        const latitude = ++places / 100;
        await act(
          () => app.raiseSos(traveller(), { latitude, longitude: 1, accuracy: null }),
          () => due.set(latitude, { kind: 'sos', tripId }),
        );
        if (roll() < 0.3) await phone.until(app.sendSosNow());
        else if (roll() < 0.3 && due.has(latitude) && (await phone.until(app.undoSos(tripId)))) {
          due.delete(latitude);
          undone.add(latitude);
        }
      },
      async checkIn() {
        const { tripId } = who;
        const latitude = ++places / 100;
        await act(
          () => app.checkIn(traveller(), { latitude, longitude: 1, accuracy: 5 }),
          () => due.set(latitude, { kind: 'check_in', tripId }),
        );
      },
      offline: async () => phone.connect(false),
      online: async () => phone.connect(true),
      lose: () => misbehave({ loseAnswer: true }),
      refuse: () => misbehave({ refuse: true, times: 1 + Math.floor(roll() * 4) }),
      fail: () => misbehave({ status: pick([500, 502, 503, 429, 408, 401]), times: 3 }),
      /** Not the backend's word: some network's on the way. */
      block: () => misbehave({ status: pick([403, 404]), body: 'Blocked' }),
      wait: () => clock.advance(roll() * 60_000),
      kill: restart,
      async changeUser() {
        await phone.until(app.session.signOut());
        await enter(names.find((name) => name !== who.name)!);
      },
      async expire() {
        await openPhone(server.origin, who.token).call('DELETE', '/api/mobile/auth/sign_out');
        story.push('signs in again');
        await clock.advance(1000);
        if (roll() < 0.5) await enter(who.name);
      },
    };

    const deeds = Object.keys(events);
    for (let step = 0; step < STEPS; step++) {
      const name = roll() < 0.35 ? 'sos' : pick(deeds);
      if (!app.session.store.getState().user) await enter(who.name);
      story.push(name);
      await events[name]();
      await phone.rest(Math.floor(roll() * 30));
    }

    await backend.call('DELETE', '/dev/misbehave');
    phone.connect(true);
    for (const name of [who.name, names.find((one) => one !== who.name)!]) {
      await phone.until(app.session.signOut());
      await enter(name);
      // Nobody waits longer than half a minute for the next try.
      await phone.calm(40_000);
    }
    const database = new Database(join(data, 'velmora.db'), { readonly: true });
    const signs = database.prepare('SELECT trip_id, doc FROM watch_signs').all([]) as {
      trip_id: number;
      doc: string;
    }[];
    database.close();
    for (let place = 1; place <= places; place++) {
      const latitude = place / 100;
      const arrived = signs.flatMap(({ trip_id, doc }) => {
        const sign = JSON.parse(doc) as { kind: string; latitude: number };
        return sign.latitude === latitude ? [`${sign.kind} of trip ${trip_id}`] : [];
      });
      const promised = due.get(latitude);
      expect([story, place, arrived]).toEqual([
        story,
        place,
        promised
          ? [`${promised.kind} of trip ${promised.tripId}`]
          : undone.has(latitude)
            ? []
            : arrived.slice(0, 1),
      ]);
    }
    expect([story, await app.sosOutbox.read()]).toEqual([story, []]);
  },
);
