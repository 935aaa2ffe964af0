import type { AgencyMessage } from '@/records/agency';
import type { Backend } from '../../core/backend';
import { whenGuestMoves } from '../../core/guestMoves';
import { stateOf } from '../../core/stateOf';

export interface Conversation {
  id: number;
  accountId: number;
  agencyId: number;
  tourId: number | null;
  partySize: number;
  contactShared: boolean;
  /** The newest message that the traveller has seen. */
  readUpTo: number;
}

type NewMessage = Omit<AgencyMessage, 'id'>;

interface ConversationRow {
  id: number;
  account_id: number;
  doc: string;
}

interface MessageRow {
  id: number;
  conversation_id: number;
  doc: string;
}

export const conversationsOf = stateOf(openConversations);

whenGuestMoves(({ database }, guestId, accountId) => {
  const to = 'UPDATE agency_conversations SET account_id = ? WHERE account_id = ?';
  database.run(to, accountId, guestId);
});

/** What travellers and agencies write to each other. An answer is there once its time has come. */
function openConversations({ database, now }: Backend) {
  database.run(`CREATE TABLE IF NOT EXISTS agency_conversations (
    id INTEGER PRIMARY KEY, account_id INTEGER NOT NULL, doc TEXT NOT NULL)`);
  database.run(`CREATE TABLE IF NOT EXISTS agency_messages (
    id INTEGER PRIMARY KEY, conversation_id INTEGER NOT NULL, due INTEGER NOT NULL,
    told INTEGER NOT NULL, doc TEXT NOT NULL)`);

  const rows = (where: string, value: number): Conversation[] =>
    database
      .all<ConversationRow>(
        `SELECT * FROM agency_conversations WHERE ${where} ORDER BY id DESC`,
        value,
      )
      .map(({ id, account_id: accountId, doc }) => ({ ...JSON.parse(doc), id, accountId }));

  const messagesIn = (found: MessageRow[]): AgencyMessage[] =>
    found.map(({ id, doc }) => ({ ...(JSON.parse(doc) as NewMessage), id }));

  function put(conversation: Conversation): Conversation {
    const { id, accountId, ...doc } = conversation;
    const values = [id, accountId, JSON.stringify(doc)];
    database.run('INSERT OR REPLACE INTO agency_conversations VALUES (?, ?, ?)', ...values);
    return conversation;
  }

  return {
    put,
    add: (conversation: Omit<Conversation, 'id' | 'readUpTo'>) =>
      put({ ...conversation, id: database.newId(), readUpTo: 0 }),
    get: (id: number): Conversation | null => rows('id = ?', id)[0] ?? null,
    ofAccount: (accountId: number) => rows('account_id = ?', accountId),

    write(conversationId: number, message: NewMessage, delay = 0): AgencyMessage {
      const id = database.newId();
      const isOwn = Number(message.from === 'traveler');
      const values = [id, conversationId, now() + delay, isOwn, JSON.stringify(message)];
      database.run('INSERT INTO agency_messages VALUES (?, ?, ?, ?, ?)', ...values);
      return { ...message, id };
    },

    /** As far as they are written, oldest first. */
    messages: (conversationId: number): AgencyMessage[] =>
      messagesIn(
        database.all<MessageRow>(
          'SELECT * FROM agency_messages WHERE conversation_id = ? AND due <= ? ORDER BY due, id',
          ...[conversationId, now()],
        ),
      ),

    /** Answers of which the traveller hasn't been told yet. Each comes once. */
    arrived: (conversationId: number): AgencyMessage[] =>
      messagesIn(
        database.all<MessageRow>(
          `UPDATE agency_messages SET told = 1
           WHERE conversation_id = ? AND told = 0 AND due <= ? RETURNING *`,
          ...[conversationId, now()],
        ),
      ),
  };
}
