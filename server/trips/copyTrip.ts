import type { Trip } from '../../src/records/trip';
import type { Backend } from '../core/backend';
import { rowOf } from './day/dayEntries';
import { readBy } from './ownWishes';
import { publicDay, publicTrip } from './publicTrip';
import { tripsOf, type StoredTrip } from './trips';
import { withRows } from './withRows';

/** A copy of a trip for a traveller to keep and change. */
export function keepCopy(
  backend: Backend,
  source: StoredTrip,
  owner: number,
  days = tripsOf(backend).days(source.id),
): StoredTrip {
  const { database, now } = backend;
  const trips = tripsOf(backend);
  return database.together(() => {
    const id = database.newId();
    for (const day of days) {
      const dayId = database.newId();
      const rows = day.record.destinations?.map(rowOf) ?? [];
      const { record, content } = withRows(
        day.record,
        day.content,
        (row) => rows.indexOf(row),
        database,
      );
      trips.putDay({
        id: dayId,
        tripId: id,
        content,
        record: { ...record, id: dayId, editable: true },
        routePoint: { ...day.routePoint, day_itinerary_id: dayId },
      });
    }
    const { no_of_days, planned_month, country_codes } = source.record;
    return trips.put({
      ...source,
      id,
      kind: 'user_trip',
      owner,
      plannedTrip: source.plannedTrip ?? source.id,
      making: null,
      shareToken: null,
      shared: undefined,
      pinned: false,
      formerStarts: undefined,
      record: {
        ...source.record,
        id,
        type: 'user_trip',
        trip_id: source.plannedTrip ?? source.id,
        user_id: owner,
        trip: { no_of_days, planned_month, country_codes },
        created_at: new Date(now()).toISOString(),
      },
    });
  });
}

/** Who travels, and from where: it holds for a copy of one's own, too. */
const travellersOf = ({ record }: StoredTrip): Partial<Trip> => ({
  children_ages: record.children_ages,
  arrival_from: record.arrival_from,
  arrival_to: record.arrival_to,
  departure_from: record.departure_from,
  departure_to: record.departure_to,
});

/** How one gets around belongs to the trip. The other tags say what its traveller likes. */
const MEANS = ['road_trip', 'rv_trip', 'cruise'];

/** Somebody else, who has said nothing of themselves yet. */
const newTraveller = ({ record }: StoredTrip): Partial<Trip> => ({
  no_of_adults: 1,
  no_of_kids: 0,
  focus_tags: record.focus_tags?.filter((tag) => MEANS.includes(tag)),
});

/** A trip of its own like this one, without its owner's bookings and their place in a group. */
export function cloneTrip(
  backend: Backend,
  source: StoredTrip,
  owner: number,
  client_key?: string,
): StoredTrip {
  const { trip, days } = readBy(owner, source, tripsOf(backend).days(source.id));
  return keepCopy(
    backend,
    {
      ...trip,
      postPlan: null,
      flights: undefined,
      beds: undefined,
      record: {
        ...publicTrip(source.record),
        ...(source.owner === owner ? travellersOf(source) : newTraveller(source)),
        agency_departure: undefined,
        client_key,
      },
    },
    owner,
    // Whoever edits the days reads their numbers, which count from 1.
    days.map((day, at) => ({ ...day, record: { ...publicDay(day.record), day_index: at + 1 } })),
  );
}
