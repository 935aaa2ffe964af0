/*
 * Keeps the trackings in the table `price_watches`: what they are looked up by in columns, all
 * else as JSON in `doc`. Reads go through `rows` and saves through `put`, which undo each other's
 * renaming, so a field added to one belongs in the other. When a guest moves to an account, the
 * rows change owner and keep id and token.
 */
import { randomBytes } from 'node:crypto';
import type { Backend } from '../core/backend';
import { whenGuestMoves } from '../core/guestMoves';
import { stateOf } from '../core/stateOf';
import { tripTables } from '../core/tripTables';
import { notificationsOf } from '../notifications/notifications';
import type { StoredTracking } from './tracked';

interface Row {
  id: number;
  account_id: number;
  trip_id: number | null;
  token: string;
  doc: string;
}

/** What is tracked is stored as "watched". */
type Doc = Pick<
  StoredTracking,
  'since' | 'noticed' | 'currency' | 'slot' | 'tripStart' | 'client_key'
> & {
  /**
   * Stored rows carry this name, so renaming it would leave them unreadable.
   */
  watched: StoredTracking['tracked'];
};

export const trackingsOf = stateOf(openTrackings);

whenGuestMoves(({ database }, guestId, accountId) => {
  const to = 'UPDATE price_watches SET account_id = ? WHERE account_id = ?';
  database.run(to, accountId, guestId);
});

function openTrackings(backend: Backend) {
  const { database } = backend;
  tripTables.add('price_watches');
  database.run(`CREATE TABLE IF NOT EXISTS price_watches (
    id INTEGER PRIMARY KEY, account_id INTEGER NOT NULL, trip_id INTEGER,
    token TEXT UNIQUE NOT NULL, doc TEXT NOT NULL)`);
  database.run('CREATE INDEX IF NOT EXISTS price_watches_of ON price_watches (account_id)');

  // `where` becomes part of the SQL, so it must be fixed text from this file; values go in by the
  // placeholder.
  const rows = (where: string, value: number | string): StoredTracking[] =>
    database
      .all<Row>(`SELECT * FROM price_watches WHERE ${where} ORDER BY id DESC`, value)
      .map(({ id, account_id: owner, trip_id: tripId, token, doc }) => {
        const { watched: tracked, ...more } = JSON.parse(doc) as Doc;
        return { ...more, tracked, id, owner, tripId, token };
      });

  function put(tracking: StoredTracking): StoredTracking {
    const { id, owner, tripId, token, tracked, ...more } = tracking;
    const doc: Doc = { ...more, watched: tracked };
    // In the order of the table's columns, since the INSERT names none.
    const values = [id, owner, tripId, token, JSON.stringify(doc)];
    // Replaces the row with the same id, which is how a change is saved.
    database.run('INSERT OR REPLACE INTO price_watches VALUES (?, ?, ?, ?, ?)', ...values);
    return tracking;
  }

  return {
    put,
    // The caller gives neither id nor token. 18 random bytes make 24 characters that need no
    // escaping in an address.
    add: (tracking: Omit<StoredTracking, 'id' | 'token' | 'noticed'>): StoredTracking =>
      put({
        ...tracking,
        id: database.newId(),
        token: randomBytes(18).toString('base64url'),
        noticed: null,
      }),
    /** The newest first. */
    ofOwner: (owner: number) => rows('account_id = ?', owner),
    get: (id: number): StoredTracking | null => rows('id = ?', id)[0] ?? null,
    byToken: (token: string): StoredTracking | null => rows('token = ?', token)[0] ?? null,
    // Its notifications go with it, or they would point to a tracking that is gone.
    remove(id: number): void {
      database.run('DELETE FROM price_watches WHERE id = ?', id);
      notificationsOf(backend).dropTracking(id);
    },
  };
}
