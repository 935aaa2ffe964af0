import type { TripStop } from '../../../src/records/trip';
import type { Database } from '../../core/database';
import { languageCodes } from '../../planner/words/lexicon';
import { tripWords, type TripWords } from '../../planner/words/tripWords';
import { tellingOf } from '../hours/dayTitle';
import { nightIndex } from '../stops/dayEnds';
import type { StoredDay } from '../trips';
import { oldContent, type OldDay } from './oldDays';
import { withoutTexts, type OldTrip } from './oldTrips';
import { ownSentences, type OwnSentences } from './ownSentences';

/** What the database holds since trips are stored without their texts. */
const VERSION = 1;

/** The days that a draft changes, by their ids. */
interface Changes {
  days: Record<string, Omit<OldDay, 'id' | 'tripId'>>;
}

interface Draft {
  changes: Changes | null;
  before?: Changes | null;
  run: { result: { changes?: Changes } } | null;
}

/** The days of a trip before a flight was booked, and what was done on those in their place. */
interface Former {
  days: OldDay[];
  written: string;
}

/** What changed by itself when a trip moved to other dates. */
function withoutHours(key: string, value: unknown): unknown {
  if (key === 'first_opening_time') return undefined;
  if (key === 'visit') return (value as TripStop['visit'])?.is_written ? value : undefined;
  return key === 'details' ? String(value).replace(/\d\d:\d\d/g, '') : value;
}

const writtenOn = (days: OldDay[]) =>
  JSON.stringify(
    days.map(({ record }) => {
      const { name, details, transportation_mode: mode } = record;
      const night = nightIndex(record);
      const destinations = (record.destinations ?? []).filter((_, at) => at !== night);
      return { name, details, mode, destinations };
    }),
    withoutHours,
  );

type OwnIn = (language: string) => OwnSentences;

/** Reads the days of a trip. Those that were put aside may be in a language that it had before. */
function dayReader(trip: OldTrip, ownIn: OwnIn) {
  const first = tripWords(trip.request.locale);
  const others = languageCodes.filter((code) => code !== first.language).map(tripWords);
  const telling = tellingOf(trip);
  const known = { english: ownIn('en'), isOwnPlan: !!trip.asWritten };
  return <Day extends Omit<OldDay, 'id' | 'tripId'>>(day: Day) => {
    const contentIn = (words: TripWords) => {
      const texts = { ...known, telling: { ...telling, words }, own: ownIn(words.language) };
      return oldContent({ id: 0, tripId: 0, ...day }, texts);
    };
    const unknownIn = ({ entries }: StoredDay['content']) =>
      entries.filter(({ is }) => is === 'text').length;
    const content = others.reduce((best, words) => {
      if (!unknownIn(best)) return best;
      const other = contentIn(words);
      return unknownIn(other) < unknownIn(best) ? other : best;
    }, contentIn(first));
    const { name, en_name, summary, en_description, details, ...record } = day.record;
    return { ...day, record, content };
  };
}

/**
 * Reads the trips of the version that stored the texts of days, and not what they consist of. Their times
 * stay, and with them the copies on phones.
 */
export function convertTrips(database: Database): void {
  const { user_version } = database.get<{ user_version: number }>('PRAGMA user_version')!;
  if (user_version >= VERSION) return;
  const known = new Map<string, OwnSentences>();
  const ownIn: OwnIn = (language) => {
    const own = known.get(language) ?? ownSentences(tripWords(language));
    known.set(language, own);
    return own;
  };
  const put = (table: string, key: string, id: number, doc: unknown) =>
    database.run(`UPDATE ${table} SET doc = ? WHERE ${key} = ?`, JSON.stringify(doc), id);

  function convert(id: number, trip: OldTrip): void {
    const read = dayReader(trip, ownIn);
    const docOf = <Doc>(table: string): Doc | null => {
      const row = database.get<{ doc: string }>(`SELECT doc FROM ${table} WHERE trip_id = ?`, id);
      return row ? (JSON.parse(row.doc) as Doc) : null;
    };
    const sql = `SELECT days.id, doc, details FROM days LEFT JOIN day_texts ON day_id = days.id
      WHERE trip_id = ? ORDER BY position`;
    const days = database
      .all<{ id: number; doc: string; details: string | null }>(sql, id)
      .map((row): OldDay => {
        const { record, routePoint } = JSON.parse(row.doc) as OldDay;
        const details = row.details ?? record.details;
        return { id: row.id, tripId: id, routePoint, record: { ...record, details } };
      });
    const now = days.map(read);
    for (const { id: day, tripId: _trip, ...doc } of now) put('days', 'id', day, doc);

    const draft = docOf<Draft>('drafts');
    const changed = (changes: Changes) => ({
      ...changes,
      days: Object.fromEntries(Object.entries(changes.days).map(([day, doc]) => [day, read(doc)])),
    });
    if (draft) {
      const { changes, before, run } = draft;
      const result = run?.result.changes && {
        ...run.result,
        changes: changed(run.result.changes),
      };
      put('drafts', 'trip_id', id, {
        ...draft,
        changes: changes && changed(changes),
        before: before && changed(before),
        run: result ? { ...run, result } : run,
      });
    }
    const former = docOf<Former>('days_before_flights');
    if (former) {
      const before = former.days.map(read);
      // Those that the traveller has changed since are not to come back.
      const cut = former.written === writtenOn(days) ? now : before;
      const doc = JSON.stringify({ before, cut });
      database.run('INSERT INTO cut_days VALUES (?, ?)', id, doc);
    }
    put('trips', 'id', id, withoutTexts(trip, ownIn(tripWords(trip.request.locale).language)));
  }

  database.together(() => {
    const columns = 'day_id INTEGER PRIMARY KEY, due INTEGER NOT NULL, details TEXT NOT NULL';
    database.run(`CREATE TABLE IF NOT EXISTS day_texts (${columns})`);
    const former = 'trip_id INTEGER PRIMARY KEY, doc TEXT NOT NULL';
    database.run(`CREATE TABLE IF NOT EXISTS days_before_flights (${former})`);
    for (const { id, doc } of database.all<{ id: number; doc: string }>(
      'SELECT id, doc FROM trips',
    ))
      convert(id, JSON.parse(doc) as OldTrip);
    database.run('INSERT OR IGNORE INTO texts_due SELECT day_id, due FROM day_texts');
    for (const table of ['day_texts', 'days_before_flights']) database.run(`DROP TABLE ${table}`);
    database.run(`PRAGMA user_version = ${VERSION}`);
  });
}
