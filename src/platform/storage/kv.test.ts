import type Database from 'libsql';

// The phone's store, on a real SQLite in place of the phone's.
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
const { kv } = jest.requireActual<typeof import('./kv')>('./kv.ts');

test('values of all kinds come back as they were stored, one by one and many at once', async () => {
  const texts = [
    '',
    '{"a":"\\"\\u0000\\ud800"}',
    "it's 東京 🗼\n",
    '12',
    'null',
    'x'.repeat(300_000),
  ];
  const keys = texts.map((_, i) => `key'${i}%"`);
  await kv.set('other', 'kept');
  await Promise.all(texts.map((text, i) => kv.set(keys[i], text)));
  expect(await kv.getMany([...keys, 'missing'])).toEqual([...texts, null]);
  expect(await Promise.all(keys.map((key) => kv.get(key)))).toEqual(texts);

  await kv.set(keys[0], 'new');
  await kv.removeMany([...keys.slice(1), 'missing']);
  expect((await kv.keys()).sort()).toEqual([keys[0], 'other']);
  await kv.remove('other');
  expect([await kv.get('other'), await kv.get(keys[0])]).toEqual([null, 'new']);
});
