import type Database from 'libsql';

import { testStorms } from '@/core/outbox/storm.testkit';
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

const load = jest.requireActual;

testStorms(
  'whatever happens to phone and backend, each thing arrives once and in order',
  {
    load() {
      load<typeof import('@/trips/start')>('@/trips/start').startTrips();
      load<typeof import('./start')>('./start').startPins();
    },
    calls: '^/(user_day|custom_places)',
  },
  async (storm) => {
    await storm.begin({ kv });
    const features = await Promise.all(FEATURES.map((feature) => feature({ ...storm, kv })));
    const events = {
      ...storm.trouble,
      change: () => storm.survives(storm.pick(features).act(storm.who), 60, 0.15),
      async changeUser() {
        for (const feature of features) await feature.leave(storm.who);
        await storm.changeUser();
      },
    };
    await storm.rage(events, ['change'], 0.6);
    // A photo may have been told to wait for a quarter of an hour, and a little more.
    await storm.settle(20 * 60_000, async (person) => {
      for (const feature of features) await feature.check(person);
    });
  },
);
