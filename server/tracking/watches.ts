/*
 * Keeps price watches in one database table and hands out the functions that read and write them.
 * The ids and the token stand in columns of their own, the rest of a watch is JSON in the doc
 * column. New and changed watches are both written by put, while a guest's watches pass to an
 * account by a direct update.
 */
import { randomBytes } from 'node:crypto';
import type { Backend } from '../core/backend';
import { whenGuestMoves } from '../core/guestMoves';
import { stateOf } from '../core/stateOf';
import { tripTables } from '../core/tripTables';
import type { StoredWatch } from './watched';

interface Row {
  id: number;
  account_id: number;
  trip_id: number | null;
  token: string;
  doc: string;
}

export const watchesOf = stateOf(openWatches);

whenGuestMoves(({ database }, guestId, accountId) => {
  const to = 'UPDATE price_watches SET account_id = ? WHERE account_id = ?';
  database.run(to, accountId, guestId);
});

function openWatches({ database }: Backend) {
  tripTables.add('price_watches');
  database.run(`CREATE TABLE IF NOT EXISTS price_watches (
    id INTEGER PRIMARY KEY, account_id INTEGER NOT NULL, trip_id INTEGER,
    token TEXT UNIQUE NOT NULL, doc TEXT NOT NULL)`);
  database.run('CREATE INDEX IF NOT EXISTS price_watches_of ON price_watches (account_id)');

  // The condition becomes part of the SQL text, so callers pass fixed conditions and leave what
  // varies to the bound value.
  const rows = (where: string, value: number | string): StoredWatch[] =>
    database
      .all<Row>(`SELECT * FROM price_watches WHERE ${where} ORDER BY id DESC`, value)
      .map(({ id, account_id: owner, trip_id: tripId, token, doc }) => ({
        ...(JSON.parse(doc) as Pick<
          StoredWatch,
          'since' | 'noticed' | 'currency' | 'watched' | 'slot'
        >),
        ...{ id, owner, tripId, token },
      }));

  function put(watch: StoredWatch): StoredWatch {
    const { id, owner, tripId, token, ...doc } = watch;
    const values = [id, owner, tripId, token, JSON.stringify(doc)];
    // The values follow the order of the table's columns, as the statement names none. A watch
    // whose id is known replaces its old row, so this saves changes, too.
    database.run('INSERT OR REPLACE INTO price_watches VALUES (?, ?, ?, ?, ?)', ...values);
    return watch;
  }

  return {
    put,
    // These three come after the spread, so they win over whatever is passed in. The 18 random
    // bytes make a token of 24 characters.
    add: (watch: Omit<StoredWatch, 'id' | 'token' | 'noticed'>): StoredWatch =>
      put({
        ...watch,
        id: database.newId(),
        token: randomBytes(18).toString('base64url'),
        noticed: null,
      }),
    /** The newest first. */
    ofOwner: (owner: number) => rows('account_id = ?', owner),
    get: (id: number): StoredWatch | null => rows('id = ?', id)[0] ?? null,
    byToken: (token: string): StoredWatch | null => rows('token = ?', token)[0] ?? null,
    remove: (id: number) => database.run('DELETE FROM price_watches WHERE id = ?', id),
  };
}
