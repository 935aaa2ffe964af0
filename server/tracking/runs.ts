import type { Backend } from '../core/backend';
import { whenGuestMoves } from '../core/guestMoves';
import { stateOf } from '../core/stateOf';
import { tripTables } from '../core/tripTables';

/** Whether prices have been looked for, and not only a place to leave from. */
export const isSetUp = (run: StoredRun | null): boolean =>
  !!run?.outcome && !run.outcome.needsInput;

/** The concierge at work for a trip, or for words that ask for one. */
export interface StoredRun {
  id: number;
  owner: number;
  /** The trip that the traveller keeps. Null while it is being planned. */
  tripId: number | null;
  /** What the words asked for. */
  plannedTrip: number | null;
  asked: { origin: string; startDate: string; adults: number | null };
  /** Since when it looks for prices. */
  searching: number | null;
  /** At its end. */
  outcome: { error?: string; needsInput?: boolean; isLimited?: boolean } | null;
}

interface Row {
  id: number;
  account_id: number;
  trip_id: number | null;
  doc: string;
}

export const runsOf = stateOf(openRuns);

whenGuestMoves(({ database }, guestId, accountId) => {
  const to = 'UPDATE concierge_runs SET account_id = ? WHERE account_id = ?';
  database.run(to, accountId, guestId);
});

function openRuns({ database }: Backend) {
  tripTables.add('concierge_runs');
  database.run(`CREATE TABLE IF NOT EXISTS concierge_runs (
    id INTEGER PRIMARY KEY, account_id INTEGER NOT NULL, trip_id INTEGER, open INTEGER NOT NULL,
    doc TEXT NOT NULL)`);

  const rows = (where: string, ...values: number[]): StoredRun[] =>
    database
      .all<Row>(`SELECT * FROM concierge_runs WHERE ${where} ORDER BY id DESC`, ...values)
      .map(({ id, account_id: owner, trip_id: tripId, doc }) => ({
        ...(JSON.parse(doc) as Omit<StoredRun, 'id' | 'owner' | 'tripId'>),
        id,
        owner,
        tripId,
      }));

  function put(run: StoredRun): StoredRun {
    const { id, owner, tripId, ...doc } = run;
    const values = [id, owner, tripId, Number(!run.outcome), JSON.stringify(doc)];
    database.run('INSERT OR REPLACE INTO concierge_runs VALUES (?, ?, ?, ?, ?)', ...values);
    return run;
  }

  return {
    put,
    add: (run: Omit<StoredRun, 'id' | 'outcome'>) =>
      put({ ...run, id: database.newId(), outcome: null }),
    get: (id: number): StoredRun | null => rows('id = ?', id)[0] ?? null,
    ofTrip: (tripId: number): StoredRun | null => rows('trip_id = ?', tripId)[0] ?? null,
    open: () => rows('open = 1'),
  };
}
