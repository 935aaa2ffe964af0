import { stateOf } from '../../core/stateOf';

export interface GroupMessage {
  body: string;
  sent_at: string;
  client_key: string | null;
}

/** What guides write to their whole group. */
export const groupMessagesOf = stateOf(({ database }) => {
  database.run(`CREATE TABLE IF NOT EXISTS departure_messages (
    departure_id INTEGER NOT NULL, body TEXT NOT NULL, sent_at TEXT NOT NULL)`);
  database.addColumn('departure_messages', 'client_key');
  return {
    add: (departureId: number, body: string, clientKey: string) =>
      database.run(
        'INSERT INTO departure_messages VALUES (?, ?, ?, ?)',
        ...[departureId, body, database.stamp(), clientKey],
      ),
    /** The newest first. */
    of: (departureId: number) =>
      database.all<GroupMessage>(
        `SELECT body, sent_at, client_key FROM departure_messages
         WHERE departure_id = ? ORDER BY sent_at DESC`,
        departureId,
      ),
  };
});
