import { stateOf } from '../../core/stateOf';

interface GroupMessage {
  body: string;
  sent_at: string;
}

/** What guides write to their whole group. */
export const groupMessagesOf = stateOf(({ database }) => {
  database.run(`CREATE TABLE IF NOT EXISTS departure_messages (
    departure_id INTEGER NOT NULL, body TEXT NOT NULL, sent_at TEXT NOT NULL)`);
  return {
    add: (departureId: number, body: string) =>
      database.run(
        'INSERT INTO departure_messages (departure_id, body, sent_at) VALUES (?, ?, ?)',
        ...[departureId, body, database.stamp()],
      ),
    /** The newest first. */
    of: (departureId: number) =>
      database.all<GroupMessage>(
        `SELECT body, sent_at FROM departure_messages
         WHERE departure_id = ? ORDER BY sent_at DESC`,
        departureId,
      ),
  };
});
