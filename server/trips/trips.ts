import type { DayItinerary, Place, RoutePoint, Trip } from '../../src/records/trip';
import type { Database } from '../core/database';
import { dateIn } from '../core/dates';
import { stateOf } from '../core/stateOf';
import { tripTables } from '../core/tripTables';
import type { DayContent, DayText, TripContent } from '../planner/days/plan.types';
import type { OwnFlight } from '../planner/reading/ownPlan/ownPlan.types';
import type { PlanRequest } from '../planner/reading/wish.types';
import type { Making } from './making';
import type { PostPlan } from './postPlanRun';

export interface SharedTrip {
  token: string;
  /** The whole path of its short link. */
  code: string;
  likedBy: number[];
  views: number;
}

/** A bed for one night that somebody holds already. */
export interface BookedBed {
  date: string;
  place: Place;
  stay: { source?: string; confirmation_number?: string | null };
}

/** A planned trip, or the copy of one that a traveller keeps. Its days stand in rows of their own. */
export interface StoredTrip {
  id: number;
  kind: 'trip' | 'user_trip';
  /** None: planned by someone without an account, or open to all. */
  owner: number | null;
  /** Of a user trip: the planned trip behind it. */
  plannedTrip: number | null;
  /** While it is being planned, and for good when that failed. */
  making: Making | null;
  postPlan: PostPlan | null;
  /** While anybody may open it. */
  shareToken: string | null;
  /** Since it was first shared. Made private and public again, it has its old link back. */
  shared?: SharedTrip;
  /** What it was planned from, to plan it anew for another season. */
  request: PlanRequest;
  /** What is said of it. The app gets none of it, but texts in the language of whoever asks. */
  content: TripContent;
  /** Its days are those that the traveller had planned already. */
  asWritten?: boolean;
  /** Flights of the bookings that it was planned from. */
  flights?: OwnFlight[];
  /** And their beds: a night may be spent elsewhere, and there again. */
  beds?: BookedBed[];
  /** The month that its days were chosen for, 1 to 12. */
  plannedFor: number | null;
  pinned?: boolean;
  /** On which day it began, until it was moved. */
  formerStarts?: { date: string; until: string }[];
  record: Omit<Trip, 'name' | 'planned_reason' | 'places_without_guide'>;
}

export interface StoredDay {
  id: number;
  tripId: number;
  record: Omit<DayItinerary, DayText>;
  /** What the day consists of. A stop stands for its row in the record. The app gets none of it. */
  content: DayContent<number>;
  /** The day before it was changed by hand: its text tells of that until the new one is there. */
  former?: Pick<StoredDay, 'record' | 'content'>;
  /** Where the day stands on the road of the whole trip. */
  routePoint: RoutePoint;
}

/** By whose clocks a day of a trip ends. */
export const zoneOf = ({ record }: StoredTrip, day: StoredDay | undefined) =>
  day?.record.destinations?.findLast(({ timezone }) => timezone)?.timezone ?? record.timezone;

/** The date where a trip is on that day, or as a whole. */
export const todayOn = (trip: StoredTrip, now: number, day?: StoredDay): string =>
  dateIn(zoneOf(trip, day) ?? 'UTC', now);

interface TripRow {
  id: number;
  kind: StoredTrip['kind'];
  owner: number | null;
  planned_trip: number | null;
  share_token: string | null;
  doc: string;
}

interface DayRow {
  id: number;
  trip_id: number;
  doc: string;
}

const TABLES = [
  `CREATE TABLE IF NOT EXISTS trips (
    id INTEGER PRIMARY KEY, kind TEXT NOT NULL, owner INTEGER, planned_trip INTEGER,
    share_token TEXT UNIQUE, due INTEGER, doc TEXT NOT NULL)`,
  'CREATE INDEX IF NOT EXISTS trips_by_owner ON trips (owner, kind)',
  'CREATE INDEX IF NOT EXISTS trips_by_planned_trip ON trips (planned_trip)',
  'CREATE INDEX IF NOT EXISTS trips_by_due ON trips (due) WHERE due IS NOT NULL',
  `CREATE TABLE IF NOT EXISTS days (
    id INTEGER PRIMARY KEY, trip_id INTEGER NOT NULL, position INTEGER NOT NULL, doc TEXT NOT NULL)`,
  'CREATE INDEX IF NOT EXISTS days_by_trip ON days (trip_id, position)',
];

/** The fields with columns of their own; the others stand together in one document. */
type Columns = 'id' | 'kind' | 'owner' | 'plannedTrip' | 'shareToken';

const tripOf = (row: TripRow): StoredTrip => ({
  ...(JSON.parse(row.doc) as Omit<StoredTrip, Columns>),
  id: row.id,
  kind: row.kind,
  owner: row.owner,
  plannedTrip: row.planned_trip,
  shareToken: row.share_token,
});

const dayOf = ({ id, trip_id, doc }: DayRow): StoredDay => ({
  ...(JSON.parse(doc) as Omit<StoredDay, 'id' | 'tripId'>),
  id,
  tripId: trip_id,
});

export const tripsOf = stateOf(({ database }) => openTrips(database));

function openTrips(database: Database) {
  for (const table of TABLES) database.run(table);

  const rows = (where: string, ...values: (string | number)[]) =>
    database.all<TripRow>(`SELECT * FROM trips WHERE ${where}`, ...values).map(tripOf);

  function write(trip: StoredTrip): StoredTrip {
    const { id, kind, owner, plannedTrip, shareToken, ...doc } = trip;
    const due = doc.making && !doc.making.closed ? doc.making.until : null;
    database.run(
      'INSERT OR REPLACE INTO trips VALUES (?, ?, ?, ?, ?, ?, ?)',
      id,
      kind,
      owner,
      plannedTrip,
      shareToken,
      due,
      JSON.stringify(doc),
    );
    return trip;
  }

  return {
    get: (id: number): StoredTrip | null => rows('id = ?', id)[0] ?? null,
    byShareToken: (token: string): StoredTrip | null => rows('share_token = ?', token)[0] ?? null,
    ofOwner: (owner: number, kind: StoredTrip['kind']) =>
      rows('owner = ? AND kind = ?', owner, kind),
    byShortCode: (code: string): StoredTrip | null =>
      rows('share_token IS NOT NULL AND instr(doc, ?)', `"code":${JSON.stringify(code)}`)[0] ??
      null,
    copiesOf: (plannedTrip: number) => rows('planned_trip = ?', plannedTrip),
    /** Trips that anybody may open, and that go there. */
    publicWith: (stopKey: string): StoredTrip[] =>
      rows(
        `kind = 'user_trip' AND share_token IS NOT NULL
         AND id IN (SELECT trip_id FROM days WHERE instr(doc, ?))`,
        `"stop_key":${JSON.stringify(stopKey)}`,
      ),
    /** Whether a traveller's trip holds this text, such as the address of a file. */
    isNamed: (text: string): boolean =>
      rows("kind = 'user_trip' AND instr(doc, ?)", text).length > 0,
    /** Trips whose planning has come to its end and is not closed yet. */
    due: (now: number) => rows('due <= ? ORDER BY due', now),

    /** Stores the trip whole. Every change of a trip goes through here, so its time moves on. */
    put: (trip: StoredTrip): StoredTrip =>
      write({ ...trip, record: { ...trip.record, updated_at: database.stamp() } }),

    /** Who may open it and who likes it is no part of the trip: saved copies of it stay good. */
    putShared: (trip: StoredTrip, shared: SharedTrip, isPublic = !!trip.shareToken): StoredTrip =>
      write({ ...trip, shared, shareToken: isPublic ? shared.token : null }),

    remove: (id: number) =>
      database.together(() => {
        for (const table of ['days', ...tripTables])
          database.run(`DELETE FROM ${table} WHERE trip_id = ?`, id);
        database.run('DELETE FROM trips WHERE id = ?', id);
      }),

    day(id: number): StoredDay | null {
      const row = database.get<DayRow>('SELECT * FROM days WHERE id = ?', id);
      return row ? dayOf(row) : null;
    },

    days: (tripId: number) =>
      database
        .all<DayRow>('SELECT * FROM days WHERE trip_id = ? ORDER BY position', tripId)
        .map(dayOf),

    /** The trip of the day must be put as well: its time covers that of its days. */
    putDay(day: StoredDay): StoredDay {
      const record = { ...day.record, updated_at: database.stamp() };
      const { id, tripId, routePoint, content, former } = day;
      const doc = JSON.stringify({ record, routePoint, content, former });
      database.run(
        'INSERT OR REPLACE INTO days VALUES (?, ?, ?, ?)',
        id,
        tripId,
        record.day_index ?? 0,
        doc,
      );
      return { ...day, record };
    },
  };
}
