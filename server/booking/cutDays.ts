import type { Backend } from '../core/backend';
import { stateOf } from '../core/stateOf';
import { tripTables } from '../core/tripTables';
import { tripWords } from '../planner/words/tripWords';
import { entriesOf } from '../trips/day/dayEntries';
import { namedIn } from '../trips/day/tellDay';
import type { StoredDay, StoredTrip } from '../trips/trips';

/** The days of a trip to which flights leave less time. */
interface CutDays {
  before: StoredDay[];
  /** What has become of them. */
  cut: StoredDay[];
}

const bedsOf = (days: StoredDay[]) => days.map(({ record }) => record.stay?.place_key).join();

/** What a traveller decides on a day: its texts, its bed and most hours change without them, too. */
function decidedOn(day: StoredDay, isSameBed: boolean) {
  const entries = entriesOf(day);
  const { transportation_mode: mode, transportation_mode_locked: isChosen } = day.record;
  const stops = entries.flatMap(({ stop }) => {
    if (!stop) return [];
    const { stop_key, stop_kind, name, note, latitude, longitude, booking, visit } = stop;
    const own = stop_kind && [name, note, latitude, longitude];
    const lasts = visit?.keeps_length && visit.to - visit.from;
    return [[stop_key, own, booking, visit?.is_written && visit.from, lasts]];
  });
  // Who sleeps elsewhere has lunch and dinner at other hours.
  const meals = entries.flatMap(({ stop, from }) =>
    stop || from === null ? [] : isSameBed && from,
  );
  return [stops, meals, isChosen && mode];
}

function isUnchanged(before: StoredDay[], now: StoredDay[]): boolean {
  const isSameBed = bedsOf(before) === bedsOf(now);
  const [one, other] = [before, now].map((days) =>
    JSON.stringify(days.map((day) => decidedOn(day, isSameBed))),
  );
  return one === other;
}

export const cutDaysOf = stateOf(({ database }: Backend) => {
  tripTables.add('cut_days');
  database.run(
    'CREATE TABLE IF NOT EXISTS cut_days (trip_id INTEGER PRIMARY KEY, doc TEXT NOT NULL)',
  );

  return {
    put({ id }: StoredTrip, before: StoredDay[], cut: StoredDay[]): void {
      const doc: CutDays = { before, cut };
      database.run('INSERT OR REPLACE INTO cut_days VALUES (?, ?)', id, JSON.stringify(doc));
    },

    /** What the days were before, unless the traveller has changed them since. */
    before({ id, request }: StoredTrip, now: StoredDay[]): StoredDay[] | null {
      const sql = 'SELECT doc FROM cut_days WHERE trip_id = ?';
      const row = database.get<{ doc: string }>(sql, id);
      const { before, cut } = row ? (JSON.parse(row.doc) as CutDays) : { before: [], cut: null };
      if (!cut || !isUnchanged(cut, now)) return null;
      return before.map((day) => namedIn(day, tripWords(request.locale)));
    },
  };
});
