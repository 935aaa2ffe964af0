import type { DraftChatMessage } from '../../src/records/draft';
import type { Backend } from '../core/backend';
import { stateOf } from '../core/stateOf';
import type { TripChanges } from './draftDays';
import type { DraftRun } from './draftRun';
import type { Read } from '../changes/read/read';

/** The changes to a user trip that its traveller has not saved yet. */
export interface Draft {
  id: number;
  tripId: number;
  updatedAt: string;
  /** The replan that the changes follow: days that were written anew take no older ones. */
  plan: string | null;
  changes: TripChanges | null;
  /** What they were before the last of them, so that it can be undone. */
  before?: TripChanges | null;
  /** What the last message came to, for "no, Thursday"; undefined as soon as anything else changes the draft. */
  said?: Read;
  /** Who made them; null when there are none. */
  source: 'ai' | 'manual' | null;
  /** Numbers of the days that the last change has touched. */
  updatedDays: number[];
  /** The last request in words, until its result is kept, dropped or changed by hand. */
  run: DraftRun | null;
}

interface DraftRow {
  id: number;
  trip_id: number;
  doc: string;
}

interface MessageRow {
  id: number;
  time: number;
  doc: string;
}

const TABLES = [
  `CREATE TABLE IF NOT EXISTS drafts (
    id INTEGER PRIMARY KEY, trip_id INTEGER NOT NULL UNIQUE, doc TEXT NOT NULL)`,
  `CREATE TABLE IF NOT EXISTS draft_messages (
    id INTEGER PRIMARY KEY, trip_id INTEGER NOT NULL, time INTEGER NOT NULL, doc TEXT NOT NULL)`,
  'CREATE INDEX IF NOT EXISTS draft_messages_by_trip ON draft_messages (trip_id, time)',
];

export const draftsOf = stateOf(openDrafts);

function openDrafts({ database, now }: Backend) {
  for (const table of TABLES) database.run(table);

  const draftIn = (row: DraftRow | undefined): Draft | null =>
    row
      ? {
          ...(JSON.parse(row.doc) as Omit<Draft, 'id' | 'tripId'>),
          id: row.id,
          tripId: row.trip_id,
        }
      : null;

  const put = (draft: Draft): Draft => {
    const stamped = { ...draft, updatedAt: database.stamp() };
    const { id, tripId, ...doc } = stamped;
    database.run('INSERT OR REPLACE INTO drafts VALUES (?, ?, ?)', id, tripId, JSON.stringify(doc));
    return stamped;
  };

  return {
    put,
    get: (id: number) => draftIn(database.get<DraftRow>('SELECT * FROM drafts WHERE id = ?', id)),

    /** Each trip has one, made when it is first asked for. */
    ofTrip(tripId: number): Draft {
      const known = draftIn(
        database.get<DraftRow>('SELECT * FROM drafts WHERE trip_id = ?', tripId),
      );
      if (known) return known;
      const id = database.newId();
      return put({ ...unchanged, plan: null, id, tripId, updatedAt: '' });
    },

    /** A message may be written for a moment that is still to come. */
    addMessage(tripId: number, message: Omit<DraftChatMessage, 'id' | 'created_at'>, time = now()) {
      const doc = JSON.stringify(message);
      const id = database.newId();
      database.run('INSERT INTO draft_messages VALUES (?, ?, ?, ?)', id, tripId, time, doc);
    },

    messages: (tripId: number): DraftChatMessage[] =>
      database
        .all<MessageRow>(
          'SELECT id, time, doc FROM draft_messages WHERE trip_id = ? AND time <= ? ORDER BY time, id',
          tripId,
          now(),
        )
        .map(({ id, time, doc }) => ({
          ...(JSON.parse(doc) as Omit<DraftChatMessage, 'id'>),
          id,
          created_at: new Date(time).toISOString(),
        })),
  };
}

export const unchanged = {
  changes: null,
  before: undefined,
  said: undefined,
  source: null,
  updatedDays: [],
  run: null,
} satisfies Partial<Draft>;
