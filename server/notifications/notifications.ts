import type { Database } from '../core/database';
import { whenGuestMoves } from '../core/guestMoves';
import { stateOf } from '../core/stateOf';

export interface StoredNotification {
  id: number;
  title: string;
  body: string;
  created_at: string;
  read: boolean;
  data?: Record<string, unknown>;
}

interface NotificationRow {
  id: number;
  read: number;
  doc: string;
}

export const notificationsOf = stateOf(({ database }) => openNotifications(database));

whenGuestMoves((backend, guestId, accountId) => notificationsOf(backend).move(guestId, accountId));

function openNotifications(database: Database) {
  database.run(`CREATE TABLE IF NOT EXISTS notifications (
    id INTEGER PRIMARY KEY, account_id INTEGER NOT NULL, read INTEGER NOT NULL, doc TEXT NOT NULL)`);
  database.run('CREATE INDEX IF NOT EXISTS inbox ON notifications (account_id, id)');

  return {
    add(accountId: number, note: Pick<StoredNotification, 'title' | 'body' | 'data'>) {
      const doc = JSON.stringify({ ...note, created_at: database.stamp() });
      database.run(
        'INSERT INTO notifications VALUES (?, ?, 0, ?)',
        database.newId(),
        accountId,
        doc,
      );
    },

    /** Newest first, those older than the id `before`. */
    page: (accountId: number, before: number, limit: number): StoredNotification[] =>
      database
        .all<NotificationRow>(
          'SELECT * FROM notifications WHERE account_id = ? AND id < ? ORDER BY id DESC LIMIT ?',
          accountId,
          before,
          limit,
        )
        .map((row) => ({
          ...(JSON.parse(row.doc) as StoredNotification),
          id: row.id,
          read: row.read === 1,
        })),

    unread: (accountId: number) =>
      database.get<{ count: number }>(
        'SELECT count(*) AS count FROM notifications WHERE account_id = ? AND read = 0',
        accountId,
      )!.count,

    markRead: (accountId: number, id: number) =>
      database.run(
        'UPDATE notifications SET read = 1 WHERE account_id = ? AND id = ?',
        accountId,
        id,
      ) > 0,

    move: (from: number, to: number) =>
      database.run('UPDATE notifications SET account_id = ? WHERE account_id = ?', to, from),

    markAllRead: (accountId: number) =>
      database.run('UPDATE notifications SET read = 1 WHERE account_id = ?', accountId),
  };
}
