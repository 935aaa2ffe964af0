import { randomBytes } from 'node:crypto';
import type { Backend } from '../core/backend';
import { whenGuestMoves } from '../core/guestMoves';
import { stateOf } from '../core/stateOf';
import { tripTables } from '../core/tripTables';
import { letCopy } from '../trips/tripAccess';

/** Where somebody was, and when. */
export interface Sign {
  client_key: string;
  kind: 'check_in' | 'sos';
  latitude: number;
  longitude: number;
  accuracy: number | null;
  /** The day of the trip, from 1. */
  day: number;
  /** When it was made, by the backend's clock. */
  recorded_at: string;
  /** The calls for help that a check-in ends. Older versions of the app don't name them: all before it. */
  ends?: string[];
}

const TABLES = [
  'CREATE TABLE IF NOT EXISTS watch_links (trip_id INTEGER PRIMARY KEY, token TEXT UNIQUE NOT NULL)',
  `CREATE TABLE IF NOT EXISTS watchers (
    trip_id INTEGER NOT NULL, account_id INTEGER NOT NULL, PRIMARY KEY (trip_id, account_id))`,
  // Apart from the days of the trip, which are copied and shown to strangers.
  `CREATE TABLE IF NOT EXISTS watch_signs (
    trip_id INTEGER NOT NULL, client_key TEXT NOT NULL, day INTEGER NOT NULL,
    recorded_at TEXT NOT NULL, doc TEXT NOT NULL, PRIMARY KEY (trip_id, client_key))`,
];

export const watchingOf = stateOf(openWatching);

/** Whoever watches over a traveller may plan the same. */
letCopy((backend, tripId, id) => watchingOf(backend).watchers(tripId).includes(id));

whenGuestMoves(({ database }, guestId, accountId) => {
  const to = 'UPDATE OR IGNORE watchers SET account_id = ? WHERE account_id = ?';
  database.run(to, accountId, guestId);
  database.run('DELETE FROM watchers WHERE account_id = ?', guestId);
  // Nobody watches over themselves: they would be told that their own call for help was heard.
  const own = 'SELECT id FROM trips WHERE owner IN (?, ?)';
  database.run(
    `DELETE FROM watchers WHERE account_id = ? AND trip_id IN (${own})`,
    ...[accountId, guestId, accountId],
  );
});

function openWatching({ database }: Backend) {
  for (const table of TABLES) database.run(table);
  for (const table of ['watch_links', 'watchers', 'watch_signs']) tripTables.add(table);

  const tokenOf = (tripId: number): string | null =>
    database.get<{ token: string }>('SELECT token FROM watch_links WHERE trip_id = ?', tripId)
      ?.token ?? null;

  return {
    tokenOf,

    /** The same link each time. */
    enable(tripId: number): string {
      const token = randomBytes(18).toString('base64url');
      database.run('INSERT OR IGNORE INTO watch_links VALUES (?, ?)', tripId, token);
      return tokenOf(tripId)!;
    },

    tripOf: (token: string): number | null =>
      database.get<{ trip_id: number }>('SELECT trip_id FROM watch_links WHERE token = ?', token)
        ?.trip_id ?? null,

    watchers: (tripId: number): number[] =>
      database
        .all<{ account_id: number }>('SELECT account_id FROM watchers WHERE trip_id = ?', tripId)
        .map((row) => row.account_id),

    watchedBy: (accountId: number): number[] =>
      database
        .all<{ trip_id: number }>('SELECT trip_id FROM watchers WHERE account_id = ?', accountId)
        .map((row) => row.trip_id),

    watch: (tripId: number, accountId: number) =>
      database.run('INSERT OR IGNORE INTO watchers VALUES (?, ?)', tripId, accountId),

    unwatch: (tripId: number, accountId: number) =>
      database.run('DELETE FROM watchers WHERE trip_id = ? AND account_id = ?', tripId, accountId),

    /** Answers false when this one came before. */
    add: (tripId: number, sign: Sign): boolean =>
      database.run(
        'INSERT OR IGNORE INTO watch_signs VALUES (?, ?, ?, ?, ?)',
        ...[tripId, sign.client_key, sign.day, sign.recorded_at, JSON.stringify(sign)],
      ) > 0,

    /** As they were made, however late they were heard of. */
    signs: (tripId: number): Sign[] =>
      database
        .all<{ doc: string }>(
          'SELECT doc FROM watch_signs WHERE trip_id = ? ORDER BY recorded_at, rowid',
          tripId,
        )
        .map(({ doc }) => JSON.parse(doc) as Sign),
  };
}
