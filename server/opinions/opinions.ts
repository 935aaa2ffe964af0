/*
 * Stores votes and comments on places in two SQL tables and turns flat comment rows into nested
 * answers. The operations are closures over one backend's database and clock. New comments, sample
 * or real, go through put, whose returned id lets answers point at their parent. Removal has two
 * stages: a row is marked as deleted, then clear drops it once no row answers it and moves on to
 * its parent. Calling begin writes the sample opinions while no vote is stored.
 */
import type { DestinationComment } from '../../src/records/opinion';
import type { Account, Backend } from '../core/backend';
import { stateOf } from '../core/stateOf';
import samples from './sampleOpinions.json';

type Vote = 'up' | 'down';

interface CommentRow {
  id: number;
  place_id: number;
  parent_id: number | null;
  user_id: number;
  user_name: string;
  avatar: string | null;
  body: string;
  created_at: string;
  deleted: number;
  client_key: string | null;
}

interface SampleComment {
  by: number;
  days_ago: number;
  body: string;
  replies?: SampleComment[];
}

const TABLES = [
  `CREATE TABLE IF NOT EXISTS votes (
    place_id INTEGER NOT NULL, user_id INTEGER NOT NULL, vote TEXT NOT NULL,
    PRIMARY KEY (place_id, user_id))`,
  `CREATE TABLE IF NOT EXISTS comments (
    id INTEGER PRIMARY KEY, place_id INTEGER NOT NULL, parent_id INTEGER, user_id INTEGER NOT NULL,
    user_name TEXT NOT NULL, avatar TEXT, body TEXT NOT NULL, created_at TEXT NOT NULL,
    deleted INTEGER NOT NULL DEFAULT 0, client_key TEXT)`,
  'CREATE INDEX IF NOT EXISTS comments_by_place ON comments (place_id)',
];
const DAY = 86_400_000;

export const opinionsOf = stateOf(openOpinions);

function openOpinions({ database, now }: Backend) {
  for (const table of TABLES) database.run(table);

  // The primary key on place and user makes a second vote replace the first, so a user holds at
  // most one vote per place.
  const vote = (placeId: number, userId: number, vote: Vote) =>
    database.run('INSERT OR REPLACE INTO votes VALUES (?, ?, ?)', placeId, userId, vote);

  // Values are bound by position and must follow the column order in TABLES, with the literal 0
  // landing in deleted.
  function put(comment: Omit<CommentRow, 'id' | 'deleted'>): number {
    const id = database.newId();
    const { place_id, parent_id, user_id, user_name, avatar, body, created_at } = comment;
    database.run(
      'INSERT INTO comments VALUES (?, ?, ?, ?, ?, ?, ?, ?, 0, ?)',
      ...[id, place_id, parent_id, user_id, user_name, avatar, body, created_at],
      comment.client_key,
    );
    return id;
  }

  /** Invented people have been to the places of the sample trips before. */
  function invite(): void {
    // The samples name an author by index into this list, so its order must be kept.
    const people = samples.people.map((name) => ({ id: database.newId(), name }));
    const write = (placeId: number, comments: SampleComment[], parent: number | null): void => {
      for (const { by, days_ago, body, replies = [] } of comments) {
        const { id: user_id, name: user_name } = people[by];
        const created_at = new Date(now() - days_ago * DAY).toISOString();
        const about = { place_id: placeId, parent_id: parent, avatar: null, client_key: null };
        // put is evaluated before the recursive call, because its id is the parent the replies
        // need. An empty replies list ends the recursion.
        write(placeId, replies, put({ ...about, user_id, user_name, body, created_at }));
      }
    };
    for (const { id, up, down, comments } of samples.places) {
      // With up 3 and down 2, people 0 to 2 vote up and 3 to 4 vote down. The slices never
      // overlap, so no vote overwrites another.
      people.slice(0, up).forEach((one) => vote(id, one.id, 'up'));
      people.slice(up, up + down).forEach((one) => vote(id, one.id, 'down'));
      write(id, comments, null);
    }
  }

  const comment = (id: number) =>
    database.get<CommentRow>('SELECT * FROM comments WHERE id = ? AND deleted = 0', id);

  /** A deleted comment keeps its place as long as others answer it. */
  function clear(id: number | null): void {
    // A null id, which a top-level comment has as its parent, ends the climb here.
    const row = id && database.get<CommentRow>('SELECT * FROM comments WHERE id = ?', id);
    if (!row || !row.deleted) return;
    // Answers that are themselves marked as deleted still count, since their rows still point
    // here.
    if (database.get('SELECT 1 FROM comments WHERE parent_id = ?', row.id)) return;
    database.run('DELETE FROM comments WHERE id = ?', row.id);
    // If comment 1 is marked and its only answer 2 is removed, row 2 goes first and then row 1,
    // now unanswered.
    clear(row.parent_id);
  }

  return {
    /** Before the first opinion is asked for: journeys set the clock when the server already runs. */
    begin(): void {
      if (!database.get('SELECT 1 FROM votes LIMIT 1')) database.together(invite);
    },

    vote,
    takeBack: (placeId: number, userId: number) =>
      database.run('DELETE FROM votes WHERE place_id = ? AND user_id = ?', placeId, userId),

    votes(placeId: number, userId?: number) {
      const all = database.all<{ user_id: number; vote: Vote }>(
        'SELECT user_id, vote FROM votes WHERE place_id = ?',
        placeId,
      );
      // Without a userId nothing matches, and current_user_vote comes out as null.
      const own = all.find(({ user_id }) => user_id === userId);
      return {
        up_votes_count: all.filter((one) => one.vote === 'up').length,
        down_votes_count: all.filter((one) => one.vote === 'down').length,
        current_user_vote: own ? { vote_type: own.vote } : null,
      };
    },

    comment,
    // COUNT yields a row even when nothing matches, hence the non-null assertion. Answers are
    // counted along with top-level comments.
    commentCount: (placeId: number): number =>
      database.get<{ count: number }>(
        'SELECT COUNT(*) AS count FROM comments WHERE place_id = ? AND deleted = 0',
        placeId,
      )!.count,

    /** The newest first, and the answers to each in the order in which they came. */
    comments(placeId: number): DestinationComment[] {
      // Deleted rows are read too, or their answers would have no parent to hang from and would
      // drop out of the tree.
      const rows = database.all<CommentRow>(
        'SELECT * FROM comments WHERE place_id = ? ORDER BY created_at',
        placeId,
      );
      const answersTo = (parent: number | null): DestinationComment[] =>
        rows
          .filter((row) => row.parent_id === parent)
          .map(({ id, user_id, user_name, avatar, body, created_at, deleted, client_key }) => ({
            id,
            client_key,
            created_at,
            deleted: !!deleted,
            body: deleted ? '' : body,
            user_id,
            user_name: deleted ? '' : user_name,
            user_avatar_url: deleted ? null : avatar,
            replies: answersTo(id),
          }));
      // Only the outer list is turned round; each nested list keeps the ascending order of the
      // query.
      return answersTo(null).reverse();
    },

    write: (
      placeId: number,
      { id, user }: Account,
      body: string,
      parent: number | null,
      client_key: string,
    ) =>
      put({
        place_id: placeId,
        parent_id: parent,
        user_id: id,
        user_name: user.full_name ?? '',
        avatar: user.avatar_url ?? null,
        body,
        created_at: database.stamp(),
        client_key,
      }),
    rewrite: (id: number, body: string) =>
      database.run('UPDATE comments SET body = ? WHERE id = ?', body, id),
    remove: (id: number) =>
      database.together(() => {
        // The mark has to come before clear, which leaves unmarked rows alone.
        database.run("UPDATE comments SET deleted = 1, body = '' WHERE id = ?", id);
        clear(id);
      }),
  };
}
