import type { Backend } from '../../core/backend';
import { stateOf } from '../../core/stateOf';
import { tripTables } from '../../core/tripTables';
import type { StoredDay } from '../trips';

/** The days of each trip as they were before their last change by hand, which can be undone in words. */
export const lastEditOf = stateOf(({ database }: Backend) => {
  tripTables.add('last_edits');
  database.run(
    'CREATE TABLE IF NOT EXISTS last_edits (trip_id INTEGER PRIMARY KEY, doc TEXT NOT NULL)',
  );
  return {
    put: (tripId: number, before: StoredDay[]) =>
      database.run(
        'INSERT OR REPLACE INTO last_edits VALUES (?, ?)',
        tripId,
        JSON.stringify(before),
      ),

    /** Answers it once. */
    take(tripId: number): StoredDay[] | null {
      const sql = 'SELECT doc FROM last_edits WHERE trip_id = ?';
      const edit = database.get<{ doc: string }>(sql, tripId);
      if (edit) database.run('DELETE FROM last_edits WHERE trip_id = ?', tripId);
      return edit ? (JSON.parse(edit.doc) as StoredDay[]) : null;
    },
  };
});
