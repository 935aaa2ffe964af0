import type { Backend } from '../../core/backend';
import { whenGuestMoves } from '../../core/guestMoves';
import { stateOf } from '../../core/stateOf';
import { tripTables } from '../../core/tripTables';

export const tourChoicesOf = stateOf(openTourChoices);

tripTables.add('dismissed_tours');

whenGuestMoves(({ database }, guestId, accountId) => {
  const move =
    'INSERT OR IGNORE INTO without_tours SELECT ? FROM without_tours WHERE account_id = ?';
  database.run(move, accountId, guestId);
});

/** Who wants no tours recommended, and which ones are not wanted for a trip. */
function openTourChoices({ database }: Backend) {
  database.run('CREATE TABLE IF NOT EXISTS without_tours (account_id INTEGER PRIMARY KEY)');
  database.run(`CREATE TABLE IF NOT EXISTS dismissed_tours (
    trip_id INTEGER NOT NULL, tour_id INTEGER NOT NULL, PRIMARY KEY (trip_id, tour_id))`);
  return {
    isOn: (accountId: number): boolean =>
      !database.get('SELECT 1 FROM without_tours WHERE account_id = ?', accountId),
    turn: (accountId: number, on: boolean) =>
      database.run(
        on
          ? 'DELETE FROM without_tours WHERE account_id = ?'
          : 'INSERT OR IGNORE INTO without_tours VALUES (?)',
        accountId,
      ),
    isDismissed: (tripId: number, tourId: number): boolean =>
      !!database.get(
        'SELECT 1 FROM dismissed_tours WHERE trip_id = ? AND tour_id = ?',
        ...[tripId, tourId],
      ),
    dismiss: (tripId: number, tourId: number) =>
      database.run('INSERT OR IGNORE INTO dismissed_tours VALUES (?, ?)', tripId, tourId),
  };
}
