import { randomBytes } from 'node:crypto';
import type { Backend } from '../core/backend';
import { stateOf } from '../core/stateOf';

/** The pictures that travellers have uploaded of themselves, one each. */
export const avatarsOf = stateOf(({ database }: Backend) => {
  database.run(
    'CREATE TABLE IF NOT EXISTS avatars (account_id INTEGER PRIMARY KEY, secret TEXT, image TEXT)',
  );
  const remove = (accountId: number): void =>
    void database.run('DELETE FROM avatars WHERE account_id = ?', accountId);
  return {
    remove,

    /** Answers its address, which nobody finds who wasn't told. */
    keep(accountId: number, image: Buffer): string {
      const secret = randomBytes(16).toString('hex');
      remove(accountId);
      const encoded = image.toString('base64');
      database.run('INSERT INTO avatars VALUES (?, ?, ?)', accountId, secret, encoded);
      return `/pictures/portrait/${secret}.jpg`;
    },

    image(secret: string): Buffer | null {
      const row = database.get<{ image: string }>(
        'SELECT image FROM avatars WHERE secret = ?',
        secret,
      );
      return row ? Buffer.from(row.image, 'base64') : null;
    },
  };
});
