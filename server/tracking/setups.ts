import type { TrackingMatchResult } from '../../src/records/conciergeRun';
import type { Backend } from '../core/backend';
import { stateOf } from '../core/stateOf';
import { tripTables } from '../core/tripTables';
import type { TripWatch } from './watchesFor';

/** How the watches of a trip were last set up. */
export interface Setup {
  tripId: number;
  /** What they were set up for. A watch that has been stopped since then stays stopped. */
  applied: TripWatch[];
  /** There was no room for all of them. */
  isLimited: boolean;
  /** They are being matched with the trip, or have been. */
  match: { until: number; result: TrackingMatchResult | null } | null;
}

export const setupsOf = stateOf(openSetups);

function openSetups({ database }: Backend) {
  tripTables.add('watch_setups');
  database.run(
    'CREATE TABLE IF NOT EXISTS watch_setups (trip_id INTEGER PRIMARY KEY, doc TEXT NOT NULL)',
  );
  return {
    get(tripId: number): Setup {
      const sql = 'SELECT doc FROM watch_setups WHERE trip_id = ?';
      const row = database.get<{ doc: string }>(sql, tripId);
      const known = row && (JSON.parse(row.doc) as Omit<Setup, 'tripId'>);
      return { applied: [], isLimited: false, match: null, ...known, tripId };
    },
    put({ tripId, ...doc }: Setup): void {
      const sql = 'INSERT OR REPLACE INTO watch_setups VALUES (?, ?)';
      database.run(sql, tripId, JSON.stringify(doc));
    },
  };
}
