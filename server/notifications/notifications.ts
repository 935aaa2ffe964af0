/*
 * Keeps the notifications of all accounts in one table, with the texts as JSON in a `doc` column.
 * A text is written in every language when it is added and picked by the reader's language when a
 * page is read. Whether it was read is a column of its own, so marking never rewrites the JSON.
 * Ids give the order of the inbox and serve as its cursor.
 */
import type { Database } from '../core/database';
import { whenGuestMoves } from '../core/guestMoves';
import { stateOf } from '../core/stateOf';
import { languageCodes } from '../planner/words/lexicon';
import { tripWords, type TripWords } from '../planner/words/tripWords';

interface StoredNotification {
  id: number;
  title: string;
  body: string;
  created_at: string;
  read: boolean;
  data?: Record<string, unknown>;
}

/** The same everywhere, or written in every language: whoever reads it may have changed theirs. */
type Writing = string | ((words: TripWords) => string);
type Written = string | Record<string, string>;

interface News {
  title: Writing;
  body: Writing;
  data?: StoredNotification['data'];
  /** Where it was made earlier than it is heard of. */
  madeAt?: string;
}

/**
 * The functions have to be run here, as JSON can't hold them. A plain string stays one and is
 * shown alike to everybody.
 */
const inAllLanguages = (text: Writing): Written =>
  typeof text === 'string'
    ? text
    : Object.fromEntries(languageCodes.map((code) => [code, text(tripWords(code))]));

/**
 * Looks up only what was stored, so the language must have been among `languageCodes` when the
 * notification was added.
 */
const readIn = (language: string, text: Written): string =>
  typeof text === 'string' ? text : text[language];

type NotificationDoc = Pick<StoredNotification, 'created_at' | 'data'> &
  Record<'title' | 'body', Written>;

interface NotificationRow {
  id: number;
  read: number;
  doc: string;
}

export const notificationsOf = stateOf(({ database }) => openNotifications(database));

// Registered as this module loads, so that a guest who moves to an account takes the inbox along.
// The rows keep their ids, and with them their order and cursors.
whenGuestMoves((backend, guestId, accountId) => notificationsOf(backend).move(guestId, accountId));

function openNotifications(database: Database) {
  database.run(`CREATE TABLE IF NOT EXISTS notifications (
    id INTEGER PRIMARY KEY, account_id INTEGER NOT NULL, read INTEGER NOT NULL, doc TEXT NOT NULL)`);
  // Account first, then id: this lets `page` walk one inbox from its newest row without sorting.
  database.run('CREATE INDEX IF NOT EXISTS inbox ON notifications (account_id, id)');

  return {
    add(accountId: number, { title, body, data, madeAt }: News) {
      // `madeAt` changes only the date that is shown. The place in the inbox comes from the new
      // id, so late news still arrives on top. Without `data` the key is missing from the JSON,
      // and `dropTrip` and `dropTracking` pass the row by.
      const doc = JSON.stringify({
        title: inAllLanguages(title),
        body: inAllLanguages(body),
        data,
        created_at: madeAt ?? database.stamp(),
      } satisfies NotificationDoc);
      // Values go by the order of the columns, and the 0 means unread.
      database.run(
        'INSERT INTO notifications VALUES (?, ?, 0, ?)',
        ...[database.newId(), accountId, doc],
      );
    },

    /** As they arrived, the last one first, of those older than the id `before`. */
    page: (
      accountId: number,
      before: number,
      limit: number,
      { language }: TripWords,
    ): StoredNotification[] =>
      database
        .all<NotificationRow>(
          'SELECT * FROM notifications WHERE account_id = ? AND id < ? ORDER BY id DESC LIMIT ?',
          ...[accountId, before, limit],
        )
        .map(({ id, read, doc }) => {
          const { title, body, data, created_at } = JSON.parse(doc) as NotificationDoc;
          const words = { title: readIn(language, title), body: readIn(language, body) };
          return { id, ...words, created_at, read: read === 1, data };
        }),

    unread: (accountId: number) =>
      database.get<{ count: number }>(
        'SELECT count(*) AS count FROM notifications WHERE account_id = ? AND read = 0',
        accountId,
      )!.count,

    // False means that this account has no such notification. Marking one a second time still
    // gives true, because SQLite counts the rows that matched, even if nothing in them changed.
    markRead: (accountId: number, id: number) =>
      database.run(
        'UPDATE notifications SET read = 1 WHERE account_id = ? AND id = ?',
        accountId,
        id,
      ) > 0,

    move: (from: number, to: number) =>
      database.run('UPDATE notifications SET account_id = ? WHERE account_id = ?', to, from),

    /** What was told of a trip that is deleted now leads nowhere. */
    dropTrip: (tripId: number) =>
      database.run(
        "DELETE FROM notifications WHERE json_extract(doc, '$.data.user_trip_preference_id') = ?",
        tripId,
      ),

    /** Nor is there anything to see where a price is no longer tracked. */
    dropTracking: (trackingId: number) =>
      database.run(
        "DELETE FROM notifications WHERE json_extract(doc, '$.data.price_tracking_id') = ?",
        trackingId,
      ),

    markAllRead: (accountId: number) =>
      database.run('UPDATE notifications SET read = 1 WHERE account_id = ?', accountId),
  };
}
