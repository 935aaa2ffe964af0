import type { Backend } from '../../core/backend';
import { whenGuestMoves } from '../../core/guestMoves';
import { stateOf } from '../../core/stateOf';
import { tripTables } from '../../core/tripTables';
import { notificationsOf } from '../../notifications/notifications';
import { cloneTrip } from '../../trips/copyTrip';
import { tripsOf } from '../../trips/trips';
import { departuresOf } from './departures';
import type { Departure, Member } from './departures.types';

/** How long an agency thinks about a request for a seat. */
const ANSWER_MS = 20_000;

interface Row {
  departure_id: number;
  account_id: number;
  status: Member['status'];
  trip_id: number | null;
  sharing: number;
  children: number;
}

interface Joining {
  status?: 'joined' | 'guide';
  pass?: string | null;
  childrenAges?: number[];
}

const memberOf = (row: Row): Member => ({
  departureId: row.departure_id,
  accountId: row.account_id,
  status: row.status,
  tripId: row.trip_id,
  isSharing: row.sharing === 1,
  children: row.children,
});

export const membersOf = stateOf(openMembers);

whenGuestMoves((backend, guestId, accountId) => membersOf(backend).move(guestId, accountId));

/** Who travels with which group. */
function openMembers(backend: Backend) {
  const { database, now } = backend;
  database.run(`CREATE TABLE IF NOT EXISTS departure_members (
    departure_id INTEGER NOT NULL, account_id INTEGER NOT NULL, status TEXT NOT NULL,
    trip_id INTEGER, sharing INTEGER NOT NULL DEFAULT 0, pass TEXT, since INTEGER NOT NULL,
    children INTEGER NOT NULL DEFAULT 0,
    PRIMARY KEY (departure_id, account_id), UNIQUE (departure_id, pass))`);
  tripTables.add('departure_members');

  const rows = (where: string, ...values: (string | number)[]) =>
    database.all<Row>(`SELECT * FROM departure_members WHERE ${where}`, ...values).map(memberOf);
  const find = (departureId: number, accountId: number): Member | null =>
    rows('departure_id = ? AND account_id = ?', departureId, accountId)[0] ?? null;

  /** Answers their copy of the trip: the same one, however often they join. */
  function join(
    { id, tripId }: Departure,
    accountId: number,
    { status = 'joined', pass = null, childrenAges = [] }: Joining = {},
  ): number {
    return database.together(() => {
      const known = find(id, accountId);
      if (known?.tripId) return known.tripId;
      const trips = tripsOf(backend);
      let copy = cloneTrip(backend, trips.get(tripId)!, accountId);
      const [children, children_ages] = [childrenAges.length, childrenAges];
      if (children)
        copy = trips.put({
          ...copy,
          record: { ...copy.record, no_of_kids: children, children_ages },
        });
      database.run(
        `INSERT OR REPLACE INTO departure_members
         (departure_id, account_id, status, trip_id, pass, since, children)
         VALUES (?, ?, ?, ?, ?, ?, ?)`,
        ...[id, accountId, status, copy.id, pass, now(), children],
      );
      return copy.id;
    });
  }

  /** Without the guide. */
  const joined = (departureId: number) =>
    rows("departure_id = ? AND status = 'joined'", departureId);

  return {
    find,
    join,
    ofTrip: (tripId: number): Member | null => rows('trip_id = ?', tripId)[0] ?? null,
    joined,
    /** With the children of those who joined. */
    travelers: (departureId: number): number =>
      joined(departureId).reduce((sum, { children }) => sum + 1 + children, 0),
    isPassUsed: (departureId: number, pass: string) =>
      rows('departure_id = ? AND pass = ?', departureId, pass).length > 0,

    share: (tripId: number, isSharing: boolean) =>
      database.run(
        'UPDATE departure_members SET sharing = ? WHERE trip_id = ?',
        Number(isSharing),
        tripId,
      ),

    ask: ({ id }: Departure, accountId: number) =>
      database.run(
        `INSERT OR IGNORE INTO departure_members (departure_id, account_id, status, since)
         VALUES (?, ?, 'pending', ?)`,
        ...[id, accountId, now()],
      ),

    /**
     * A guest's places go along to the account. Nobody has two in one group: the one counts that a
     * guide looks after, or else the guest's, which is open on the phone. The other trip stays, with
     * all that was entered in it.
     */
    move(guestId: number, accountId: number): void {
      const worth = ({ tripId, status, isSharing }: Member): number => {
        if (!tripId || !tripsOf(backend).get(tripId)) return 0;
        return status === 'guide' ? 3 : isSharing ? 2 : 1;
      };
      for (const own of rows('account_id = ?', guestId)) {
        const known = find(own.departureId, accountId);
        if (!known) continue;
        const spare = worth(known) > worth(own) ? own : known;
        database.run(
          'DELETE FROM departure_members WHERE departure_id = ? AND account_id = ?',
          ...[spare.departureId, spare.accountId],
        );
      }
      const to = 'UPDATE departure_members SET account_id = ? WHERE account_id = ?';
      database.run(to, accountId, guestId);
    },

    /** Whoever asked for a seat a while ago has one now. */
    seatThoseWhoAsked() {
      for (const { departureId, accountId } of rows(
        "status = 'pending' AND since <= ?",
        now() - ANSWER_MS,
      )) {
        const departure = departuresOf(backend).get(departureId)!;
        const tripCopy = join(departure, accountId);
        notificationsOf(backend).add(accountId, {
          title: (words) => words.say('trip_ready', {}),
          body: departure.offer.name,
          data: { screen: 'user_trip', user_trip_preference_id: tripCopy },
        });
      }
    },
  };
}
