import type { TrackingMatchResult } from '../../src/records/conciergeRun';
import type { Backend } from '../core/backend';
import { stateOf } from '../core/stateOf';
import { tripTables } from '../core/tripTables';
import type { TripTracking } from './trackingsFor';

/** How the trackings of a trip were last set up. */
interface Setup {
  tripId: number;
  /** What they were set up for. A tracking that has been stopped since then stays stopped. */
  applied: TripTracking[];
  /** There was no room for all of them. */
  isLimited: boolean;
  /** They are being matched with the trip, or have been. */
  match: { until: number; result: TrackingMatchResult | null } | null;
}

/** What is tracked is stored as "watched". */
type Doc = Omit<Setup, 'tripId' | 'applied'> & {
  applied: { slot: string; watched: TripTracking['tracked'] }[];
};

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
      if (!row) return { applied: [], isLimited: false, match: null, tripId };
      const { applied, ...known } = JSON.parse(row.doc) as Doc;
      return {
        ...known,
        applied: applied.map(({ slot, watched: tracked }) => ({ slot, tracked })),
        tripId,
      };
    },
    put({ tripId, applied, ...known }: Setup): void {
      const doc: Doc = {
        ...known,
        applied: applied.map(({ slot, tracked: watched }) => ({ slot, watched })),
      };
      const sql = 'INSERT OR REPLACE INTO watch_setups VALUES (?, ?)';
      database.run(sql, tripId, JSON.stringify(doc));
    },
  };
}
