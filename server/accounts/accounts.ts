import { createHash, randomBytes, timingSafeEqual } from 'node:crypto';
import type { User } from '../../src/records/user';
import type { Account } from '../core/backend';
import type { Database } from '../core/database';
import { stateOf } from '../core/stateOf';

/** Who a sign-in provider says has signed in. */
export interface Person {
  subject: string;
  email: string | null;
  name: string;
}

interface AccountRow {
  id: number;
  doc: string;
  time_zone: string | null;
  guest_secret: string | null;
}

const TABLES = `
  CREATE TABLE IF NOT EXISTS accounts (
    id INTEGER PRIMARY KEY, doc TEXT NOT NULL, time_zone TEXT,
    guest_id TEXT UNIQUE, guest_secret TEXT
  );
  CREATE TABLE IF NOT EXISTS logins (
    provider TEXT NOT NULL, subject TEXT NOT NULL, account_id INTEGER NOT NULL,
    PRIMARY KEY (provider, subject)
  );
  CREATE TABLE IF NOT EXISTS tokens (hash TEXT PRIMARY KEY, account_id INTEGER NOT NULL);
  CREATE INDEX IF NOT EXISTS tokens_by_account ON tokens (account_id);
`;

const hashOf = (secret: string) => createHash('sha256').update(secret).digest('hex');
const newSecret = () => randomBytes(24).toString('base64url');

const accountOf = (row: AccountRow | undefined): Account | null =>
  row ? { id: row.id, user: JSON.parse(row.doc) as User, timeZone: row.time_zone } : null;

export const accountsOf = stateOf(({ database }) => openAccounts(database));

function openAccounts(database: Database) {
  for (const table of TABLES.split(';')) if (table.trim()) database.run(table);

  const get = (id: number) =>
    accountOf(database.get<AccountRow>('SELECT * FROM accounts WHERE id = ?', id));

  function create(fields: Partial<User>): Account {
    const id = database.newId();
    const user: User = { ...fields, id, updated_at: database.stamp() };
    database.run('INSERT INTO accounts (id, doc) VALUES (?, ?)', id, JSON.stringify(user));
    return { id, user, timeZone: null };
  }

  return {
    get,

    withEmail: (email: string): Account[] =>
      database
        .all<AccountRow>("SELECT * FROM accounts WHERE doc ->> 'email' = ?", email)
        .flatMap((row) => accountOf(row) ?? []),

    update(id: number, changes: Partial<User>): Account {
      const user = { ...get(id)!.user, ...changes, updated_at: database.stamp() };
      database.run('UPDATE accounts SET doc = ? WHERE id = ?', JSON.stringify(user), id);
      return get(id)!;
    },

    setTimeZone(id: number, timeZone: string) {
      database.run('UPDATE accounts SET time_zone = ? WHERE id = ?', timeZone, id);
    },

    /** A guest account, with the credential that only the phone keeps. */
    createGuest: (fields: Partial<User>) =>
      database.together(() => {
        const account = create({ ...fields, anonymous: true });
        const credential = { guest_id: `guest-${newSecret()}`, guest_secret: newSecret() };
        database.run(
          'UPDATE accounts SET guest_id = ?, guest_secret = ? WHERE id = ?',
          credential.guest_id,
          hashOf(credential.guest_secret),
          account.id,
        );
        return { account, credential };
      }),

    findGuest(guestId: string, guestSecret: string): Account | null {
      const row = database.get<AccountRow>('SELECT * FROM accounts WHERE guest_id = ?', guestId);
      if (!row?.guest_secret) return null;
      const same = timingSafeEqual(Buffer.from(row.guest_secret), Buffer.from(hashOf(guestSecret)));
      return same ? accountOf(row) : null;
    },

    /** The guest's phone has moved on to another account: neither credential nor tokens count. */
    closeGuest: (id: number) =>
      database.together(() => {
        database.run('UPDATE accounts SET guest_id = NULL, guest_secret = NULL WHERE id = ?', id);
        database.run('DELETE FROM tokens WHERE account_id = ?', id);
      }),

    /** The person's account, made at the first sign-in. */
    signIn: (provider: string, { subject, email, name }: Person): Account =>
      database.together(() => {
        const login = database.get<{ account_id: number }>(
          'SELECT account_id FROM logins WHERE provider = ? AND subject = ?',
          provider,
          subject,
        );
        if (login) return get(login.account_id)!;
        const account = create({ anonymous: false, email, full_name: name });
        database.run('INSERT INTO logins VALUES (?, ?, ?)', provider, subject, account.id);
        return account;
      }),

    newToken(id: number): string {
      const token = newSecret();
      database.run('INSERT INTO tokens VALUES (?, ?)', hashOf(token), id);
      return token;
    },

    findToken(token: string): Account | null {
      const row = database.get<{ account_id: number }>(
        'SELECT account_id FROM tokens WHERE hash = ?',
        hashOf(token),
      );
      return row ? get(row.account_id) : null;
    },

    dropToken(token: string) {
      database.run('DELETE FROM tokens WHERE hash = ?', hashOf(token));
    },
  };
}
