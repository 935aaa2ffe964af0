/*
 * Keeps which place names were asked to be put right, and in which language. `ask` stores the
 * request with the time at which it is due and renames the stops in the asker's own trips at once.
 * `nameOf` goes by that time alone and gives null until then. Nothing runs in the background: a
 * request becomes due merely because the clock moves on.
 */
import type { Backend } from '../core/backend';
import { stateOf } from '../core/stateOf';
import { ownNameOf } from '../planner/guide/places';
import { tripsOf } from '../trips/trips';

const TABLE = `CREATE TABLE IF NOT EXISTS name_fixes (
  place INTEGER NOT NULL, locale TEXT NOT NULL, due INTEGER NOT NULL, PRIMARY KEY (place, locale))`;
/**
 * Asked at 10,000 ms, a fix is due at 13,000: `nameOf` still gives null at 12,999 and the name
 * from 13,000 on.
 */
const WORK_MS = 3000;

/**
 * The function below is hoisted, so it can be handed over here. Being registered with `stateOf`
 * also means that `openStates` makes the table before the first call.
 */
export const nameFixesOf = stateOf(openNameFixes);

/** Names that travellers have asked to be put right, a language each. */
function openNameFixes(backend: Backend) {
  const { database, now } = backend;
  database.run(TABLE);
  const trips = tripsOf(backend);

  // Goes through both kinds of trips that the owner has, and writes just the days that contain the
  // place. Days and stops are copied, not changed in place.
  function rename(owner: number, place: number): void {
    for (const trip of [...trips.ofOwner(owner, 'user_trip'), ...trips.ofOwner(owner, 'trip')]) {
      const days = trips
        .days(trip.id)
        .filter(({ record }) => record.destinations?.some(({ id }) => id === place));
      for (const day of days) {
        const destinations = day.record.destinations!.map((stop) =>
          stop.id === place ? { ...stop, name: ownNameOf(place), can_fix_name: false } : stop,
        );
        trips.putDay({ ...day, record: { ...day.record, destinations } });
      }
      if (days.length) trips.put(trip);
    }
  }

  const dueOf = (place: number, locale: string) =>
    database.get<{ due: number }>(
      'SELECT due FROM name_fixes WHERE place = ? AND locale = ?',
      place,
      locale,
    )?.due;

  return {
    /** The name as it is called there, once that is worked out. */
    nameOf(place: number, locale: string): string | null {
      const due = dueOf(place, locale);
      return due !== undefined && due <= now() ? ownNameOf(place) : null;
    },

    /** Answers whether there was anything left to do. */
    ask(place: number, locale: string, owner: number | null): boolean {
      if (!ownNameOf(place) || dueOf(place, locale) !== undefined) return false;
      // Request and renaming belong in one transaction: a row left behind by a failed renaming
      // would make the check above turn down the next try.
      return database.together(() => {
        database.run('INSERT INTO name_fixes VALUES (?, ?, ?)', place, locale, now() + WORK_MS);
        if (owner !== null) rename(owner, place);
        return true;
      });
    },
  };
}
