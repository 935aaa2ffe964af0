import { openDatabaseAsync, type SQLiteDatabase } from 'expo-sqlite';

import type { KeyValueStore } from './kv.types';

// A database file of the app's own: the system's key-value store is capped at 6 MB. Expo's has no cap
// either, but changes several values over a second connection, and calls meanwhile fail as "locked".
async function open(): Promise<SQLiteDatabase> {
  const database = await openDatabaseAsync('values.db');
  await database.execAsync(`
    PRAGMA journal_mode = WAL;
    CREATE TABLE IF NOT EXISTS entries (key TEXT PRIMARY KEY NOT NULL, value TEXT NOT NULL);
  `);
  return database;
}

let opening: Promise<SQLiteDatabase> | null = null;

const database = (): Promise<SQLiteDatabase> =>
  (opening ??= open().catch((error) => {
    // A phone that is full may have room the next time.
    opening = null;
    throw error;
  }));

const run = async (sql: string, ...values: string[]): Promise<void> =>
  void (await (await database()).runAsync(sql, ...values));

const read = async <Row>(sql: string, ...values: string[]): Promise<Row[]> =>
  (await database()).getAllAsync<Row>(sql, ...values);

type Entry = { key: string; value: string };

// Lists go in as one JSON text, so that each call is one statement: all of it happens, or nothing.
export const kv = {
  get: async (key) =>
    (await read<Entry>('SELECT value FROM entries WHERE key = ?', key))[0]?.value ?? null,
  set: (key, value) => run('INSERT OR REPLACE INTO entries VALUES (?, ?)', key, value),
  remove: (key) => run('DELETE FROM entries WHERE key = ?', key),
  keys: async () => (await read<Entry>('SELECT key FROM entries')).map(({ key }) => key),
  async getMany(keys) {
    const found = await read<Entry>(
      'SELECT key, value FROM entries WHERE key IN (SELECT value FROM json_each(?))',
      JSON.stringify(keys),
    );
    const values = new Map(found.map(({ key, value }) => [key, value]));
    return keys.map((key) => values.get(key) ?? null);
  },
  removeMany: (keys) =>
    run('DELETE FROM entries WHERE key IN (SELECT value FROM json_each(?))', JSON.stringify(keys)),
} satisfies KeyValueStore;
