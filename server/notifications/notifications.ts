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
  /** Epoch milliseconds, where it was made earlier than it is heard of. */
  madeAt?: number;
  /** Nothing older ever stands above it. */
  isCall?: boolean;
}

const inAllLanguages = (text: Writing): Written =>
  typeof text === 'string'
    ? text
    : Object.fromEntries(languageCodes.map((code) => [code, text(tripWords(code))]));

const readIn = (language: string, text: Written): string =>
  typeof text === 'string' ? text : text[language];

type NotificationDoc = Pick<StoredNotification, 'created_at' | 'data'> &
  Record<'title' | 'body', Written> & {
    /** The time that gives it its place in the inbox. */
    place?: string;
    is_call?: boolean;
  };

interface NotificationRow {
  id: number;
  read: number;
  doc: string;
  position: string;
}

const CREATED = "json_extract(doc, '$.created_at')";
const PLACE = `coalesce(json_extract(doc, '$.place'), ${CREATED})`;
/** Those of one place stand by when they were made. All times are written at the same length. */
const POSITION = `${PLACE} || ${CREATED} || printf('%020d', id)`;
const TOP = '~';

export const notificationsOf = stateOf(({ database }) => openNotifications(database));

whenGuestMoves((backend, guestId, accountId) => notificationsOf(backend).move(guestId, accountId));

function openNotifications(database: Database) {
  database.run(`CREATE TABLE IF NOT EXISTS notifications (
    id INTEGER PRIMARY KEY, account_id INTEGER NOT NULL, read INTEGER NOT NULL, doc TEXT NOT NULL)`);
  database.run('CREATE INDEX IF NOT EXISTS inbox ON notifications (account_id, id)');

  /** The place of the lowest call for help that was made later. */
  const callAfter = (accountId: number, madeAt: string): string | null =>
    database.get<{ place: string | null }>(
      `SELECT min(${PLACE}) AS place FROM notifications
        WHERE account_id = ? AND json_extract(doc, '$.is_call') AND ${CREATED} > ?`,
      ...[accountId, madeAt],
    )!.place;

  return {
    add(accountId: number, { title, body, data, madeAt, isCall }: News) {
      const heardAt = database.stamp();
      const made = madeAt === undefined ? heardAt : new Date(madeAt).toISOString();
      const created_at = made < heardAt ? made : heardAt;
      const call = callAfter(accountId, created_at);
      const doc = JSON.stringify({
        title: inAllLanguages(title),
        body: inAllLanguages(body),
        data,
        created_at,
        place: call ?? heardAt,
        is_call: isCall,
      } satisfies NotificationDoc);
      // Phones show what is unread as it arrives, above all that came before.
      const isRead = call !== null && !isCall;
      database.run(
        'INSERT INTO notifications VALUES (?, ?, ?, ?)',
        ...[database.newId(), accountId, Number(isRead), doc],
      );
    },

    /** As they arrived, the last one first, from below the position `before` on. */
    page: (
      accountId: number,
      before: string | null,
      limit: number,
      { language }: TripWords,
    ): { notifications: StoredNotification[]; next: string | null } => {
      const rows = database.all<NotificationRow>(
        `SELECT *, ${POSITION} AS position FROM notifications
          WHERE account_id = ? AND ${POSITION} < ? ORDER BY position DESC LIMIT ?`,
        ...[accountId, before ?? TOP, limit + 1],
      );
      const notifications = rows.slice(0, limit).map(({ id, read, doc: written }) => {
        const { title, body, data, created_at } = JSON.parse(written) as NotificationDoc;
        const words = { title: readIn(language, title), body: readIn(language, body) };
        return { id, ...words, created_at, read: read === 1, data };
      });
      return { notifications, next: rows.length > limit ? rows[limit - 1].position : null };
    },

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
