import { randomBytes } from 'node:crypto';
import type { PaintingStatus } from '../../src/records/styledMap';
import type { Backend } from '../core/backend';
import { whenGuestMoves } from '../core/guestMoves';
import { stateOf } from '../core/stateOf';
import { tripTables } from '../core/tripTables';

/** A picture that was ordered. It is painted when somebody first looks at it. */
export interface Painting<Content = unknown> {
  id: number;
  owner: number;
  tripId: number | null;
  /** What it shows: "utp 12", "udi 34" or "avatar". */
  subject: string;
  style: string;
  /** Names its file, which nobody finds who wasn't told. */
  secret: string;
  begun: number;
  fails: boolean;
  content: Content;
}

export type Order = Omit<Painting, 'id' | 'secret' | 'begun' | 'fails'>;

interface Row {
  id: number;
  account_id: number;
  trip_id: number | null;
  subject: string;
  style: string;
  secret: string;
  begun: number;
  fails: number;
  content: string;
}

/** Longer than a plan of a few days takes. */
const TIMES_A_PLAN = 1.5;

const monthOf = (time: number): string => new Date(time).toISOString().slice(0, 7);

export const paintingsOf = stateOf(openPaintings);

whenGuestMoves(({ database }, guestId, accountId) => {
  for (const table of ['paintings', 'painting_orders'])
    database.run(`UPDATE ${table} SET account_id = ? WHERE account_id = ?`, accountId, guestId);
});

function openPaintings({ database, now, planningTime }: Backend) {
  tripTables.add('paintings');
  database.run(`CREATE TABLE IF NOT EXISTS paintings (
    id INTEGER PRIMARY KEY, account_id INTEGER NOT NULL, trip_id INTEGER, subject TEXT NOT NULL,
    style TEXT NOT NULL, secret TEXT UNIQUE NOT NULL, begun INTEGER NOT NULL,
    fails INTEGER NOT NULL, content TEXT NOT NULL)`);
  database.run('CREATE INDEX IF NOT EXISTS paintings_of ON paintings (subject, account_id)');
  // Outlives the pictures and their trips, or a month would have more than its share.
  database.run(`CREATE TABLE IF NOT EXISTS painting_orders (
    id INTEGER PRIMARY KEY, account_id INTEGER NOT NULL, month TEXT NOT NULL, back INTEGER)`);

  const time = planningTime * TIMES_A_PLAN;
  /** For tests: which picture of the next order fails. */
  let nextToFail: string | null = null;

  const rows = (where: string, ...values: (string | number)[]): Painting[] =>
    database
      .all<Row>(`SELECT * FROM paintings WHERE ${where} ORDER BY id`, ...values)
      .map(({ account_id: owner, trip_id: tripId, fails, content, ...row }) => ({
        ...row,
        owner,
        tripId,
        fails: fails === 1,
        content: JSON.parse(content) as unknown,
      }));

  function statusOf({ begun, fails }: Painting): PaintingStatus {
    const done = (now() - begun) / time;
    if (done < 0.2) return 'pending';
    if (done < 1) return 'processing';
    return fails ? 'failed' : 'completed';
  }

  return {
    statusOf,
    ofSubject: (subject: string, owner: number) =>
      rows('subject = ? AND account_id = ?', subject, owner),
    bySecret: (secret: string): Painting | null => rows('secret = ?', secret)[0] ?? null,

    /** How many of this month's orders count: one of which a picture fails is given back. */
    spent: (owner: number): number =>
      database.get<{ spent: number }>(
        `SELECT count(*) AS spent FROM painting_orders
         WHERE account_id = ? AND month = ? AND (back IS NULL OR back > ?)`,
        ...[owner, monthOf(now()), now()],
      )!.spent,

    /** All pictures of one press. They take the place of those in `replaced`. */
    order: (orders: Order[], replaced: Painting[]) =>
      database.together(() => {
        // No list holds them any more, but a profile, a trip or a friend may still show their files.
        for (const { id } of replaced)
          database.run('UPDATE paintings SET account_id = -account_id WHERE id = ?', id);
        const begun = now();
        const failing = nextToFail;
        nextToFail = null;
        const fails = ({ content }: Order) => JSON.stringify(content).includes(`"${failing}"`);
        for (const order of orders) {
          const { owner, tripId, subject, style, content } = order;
          database.run(
            'INSERT INTO paintings VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?)',
            ...[database.newId(), owner, tripId, subject, style],
            ...[randomBytes(16).toString('hex'), begun, fails(order) ? 1 : 0],
            JSON.stringify(content),
          );
        }
        database.run(
          'INSERT INTO painting_orders VALUES (?, ?, ?, ?)',
          ...[database.newId(), orders[0].owner, monthOf(begun)],
          orders.some(fails) ? begun + time : null,
        );
      }),

    /** The next order holds one picture that fails: the one with this ratio or style. */
    failNext: (word: string) => void (nextToFail = word),
  };
}
