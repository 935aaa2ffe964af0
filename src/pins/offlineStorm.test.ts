import type Database from 'libsql';

import { dice, mortalPhone } from '@/core/outbox/mortalPhone.testkit';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { secrets } from '@/platform/storage/secrets';
import type { User } from '@/records/user';

import { openPhone, startTestServer } from '../../server/testing/phone';
import { stopDeeds } from '@/trips/edits/stopDeeds.testkit';
import { pinDeeds } from './pinDeeds.testkit';

// The phone's own store, on a real SQLite in place of the phone's.
jest.mock('expo-sqlite', () => ({
  async openDatabaseAsync() {
    const Sqlite = jest.requireActual<typeof Database>('libsql');
    const database = new Sqlite(':memory:');
    return {
      execAsync: async (sql: string) => void database.exec(sql),
      runAsync: async (sql: string, ...values: string[]) => database.prepare(sql).run(...values),
      getAllAsync: async (sql: string, ...values: string[]) => database.prepare(sql).all(...values),
    };
  },
}));
const { kv } = jest.requireActual<typeof import('@/platform/storage/kv')>(
  '@/platform/storage/kv.ts',
);

/** What travellers do without a network. Each says in the end whether the backend has all of it. */
const FEATURES = [pinDeeds, stopDeeds];
/** `FROM=149 STORMS=1` plays one of them again. */
const FIRST = Number(process.env.FROM ?? 1);
const STORMS = Number(process.env.STORMS ?? 6);
const STEPS = 40;

function loadApp() {
  const { session } =
    jest.requireActual<typeof import('@/core/session/session')>('@/core/session/session');
  jest.requireActual<typeof import('@/trips/start')>('@/trips/start').startTrips();
  jest.requireActual<typeof import('./start')>('./start').startPins();
  return { session };
}

let end = async () => {};
afterEach(() => end());

test.each(Array.from({ length: STORMS }, (_, i) => FIRST + i))(
  'whatever happens to phone and backend, each thing arrives once and in order: storm %i',
  async (seed) => {
    jest.spyOn(console, 'warn').mockImplementation();
    const roll = dice(seed);
    const server = await startTestServer();
    const backend = openPhone(server.origin);
    const sample = async (name: string) =>
      (await backend.post('/dev/sample', { name })) as { token: string; user: User };
    const people = [await sample('maya'), await sample('layla')];
    const phone = mortalPhone(server.origin, { kv, secrets, files }, loadApp);
    end = async () => {
      await phone.end();
      await kv.removeMany(await kv.keys());
      await server.close();
    };
    const story: string[] = [`seed ${seed}`];

    let app = phone.start();
    await phone.until(app.session.start());
    let who = people[0];
    await phone.until(app.session.signIn(who.token, who.user));
    const features = await Promise.all(
      FEATURES.map((feature) => feature({ roll, story, people, origin: server.origin, kv })),
    );

    const restart = async () => {
      app = phone.start();
      await phone.until(app.session.start());
    };
    const misbehave = (rule: object) =>
      backend.post('/dev/misbehave', { match: '^/(user_day|custom_places)', times: 1, ...rule });
    const events: Record<string, () => Promise<unknown>> = {
      offline: async () => phone.connect(false),
      online: async () => phone.connect(true),
      lose: () => misbehave({ loseAnswer: true }),
      refuse: () => misbehave({ refuse: true }),
      fail: () => misbehave({ status: [500, 502, 503, 429, 408, 401][Math.floor(roll() * 6)] }),
      wait: () => clock.advance(roll() * 15 * 60_000),
      kill: restart,
      async changeUser() {
        for (const feature of features) await feature.leave(who);
        await phone.until(app.session.signOut());
        who = people.find((one) => one !== who)!;
        who.token = (await sample(who === people[0] ? 'maya' : 'layla')).token;
        await phone.until(app.session.signIn(who.token, who.user));
      },
    };

    for (let step = 0; step < STEPS; step++) {
      if (roll() < 0.35) {
        const names = Object.keys(events);
        const name = names[Math.floor(roll() * names.length)];
        story.push(name);
        await events[name]();
      } else {
        const feature = features[Math.floor(roll() * features.length)];
        const killAfter = roll() < 0.15 ? Math.floor(roll() * 60) : Infinity;
        const deed = feature.act(who).then(() => true);
        if ((await phone.until(deed, killAfter)) === null) {
          story.push('killed meanwhile');
          await restart();
        }
      }
      await phone.rest(Math.floor(roll() * 30));
    }

    await backend.call('DELETE', '/dev/misbehave');
    phone.connect(true);
    story.push('calm');
    for (const person of [who, people.find((one) => one !== who)!]) {
      if (person !== who) {
        await phone.until(app.session.signOut());
        person.token = (await sample(person === people[0] ? 'maya' : 'layla')).token;
        await phone.until(app.session.signIn(person.token, person.user));
      }
      // A photo may have been told to wait for a quarter of an hour, and a little more.
      await phone.calm(20 * 60_000);
      for (const feature of features) await feature.check(person);
    }
  },
);
