import type { DayItinerary, Place, TripStop } from '../../../src/records/trip';
import type { Backend } from '../../core/backend';
import { stateOf } from '../../core/stateOf';
import { tripsOf, type StoredDay } from '../trips';
import { rowOf, toldOn, withContent, type DayEntry } from '../day/dayEntries';
import { meansOf, pointOf, tellingOf, titleOf } from '../day/dayTitle';
import { retimed } from '../day/timeInOrder';
import { withStopsInOrder } from '../day/writeDay';
import { nightIndex, placeOf, sleepingAt, withStops } from './dayEnds';

/** What a change has made: its row in the day, and the place there. */
interface Made {
  row: number;
  place: number | null;
}

const TABLES = [
  // A change that comes again finds itself here, also when its row is gone by now.
  `CREATE TABLE IF NOT EXISTS stop_changes (
    day_id INTEGER NOT NULL, name TEXT NOT NULL, row INTEGER NOT NULL, place INTEGER,
    PRIMARY KEY (day_id, name))`,
  // To write the text of a day anew takes a moment.
  'CREATE TABLE IF NOT EXISTS texts_due (day_id INTEGER PRIMARY KEY, due INTEGER NOT NULL)',
];

export const stopChangesOf = stateOf(openStopChanges);

/** The day once places have names of their own, in place of ours: "Your appointment". */
const withOwnNames = (day: StoredDay, isNamed: (row: number) => boolean): StoredDay => ({
  ...day,
  content: {
    ...day.content,
    entries: day.content.entries.map((entry) =>
      entry.is === 'stop' && isNamed(entry.stop) ? { ...entry, called: undefined } : entry,
    ),
  },
});

const removal = (row: number) => `removed ${row}`;

/** Changes of the stops of travellers' days. */
function openStopChanges(backend: Backend) {
  const { database, now, planningTime } = backend;
  const trips = tripsOf(backend);
  for (const table of TABLES) database.run(table);

  const remember = (dayId: number, name: string, { row, place }: Made) =>
    database.run(
      'INSERT OR REPLACE INTO stop_changes VALUES (?, ?, ?, ?)',
      dayId,
      name,
      row,
      place,
    );

  /** With other stops, and with these `entries` if they are known. */
  function putDay(before: StoredDay, record: DayItinerary, entries?: DayEntry[]): StoredDay {
    const telling = tellingOf(trips.get(before.tripId)!);
    const day = entries
      ? withContent({ ...before, record }, entries)
      : retimed({ ...before, record }, toldOn(before), telling.month);
    const due = now() + planningTime;
    database.run('INSERT OR REPLACE INTO texts_due VALUES (?, ?)', day.id, due);
    const night = nightIndex(record);
    const told = toldOn(day);
    const changed = { ...day.record, ...meansOf(record, told, telling) };
    const { record: was, content } = before;
    return trips.putDay({
      ...day,
      former: before.former ?? { record: was, content },
      routePoint: pointOf(changed, told, before.routePoint),
      content: { ...day.content, ...titleOf(changed, told, telling, before) },
      record: {
        ...changed,
        stops_count: (changed.destinations ?? []).length - (night >= 0 ? 1 : 0),
        description_status: 'regenerating',
      },
    });
  }

  /**
   * The next morning begins in the bed of this night, unless a journey or a visit comes first. Answers
   * its day if that is another one now.
   */
  function wakeThere({ id, tripId, record: before }: StoredDay): number[] {
    const days = trips.days(tripId);
    const at = days.findIndex((day) => day.id === id);
    const { stay, location_for_sleep: bed } = days[at].record;
    const next = days[at + 1];
    const start = next?.record.location_to_start;
    if (!next || !start || !bed || typeof bed === 'string' || bed.stop_key === start.stop_key)
      return [];
    const isSleptAt = ({ stay }: DayItinerary) => stay?.stop_key === start.stop_key;
    // Whoever takes a hotel out of one of its nights most likely still sleeps there.
    const isGone = isSleptAt(before) && !days.some(({ record }) => isSleptAt(record));
    if (!stay && !isGone) return [];
    const night = nightIndex(next.record);
    const isVisited = next.record.destinations?.some(
      ({ stop_key }, i) => i !== night && stop_key === start.stop_key,
    );
    if (isVisited || start.transit_hub_type || start.is_airport) return [];
    trips.putDay({ ...next, record: { ...next.record, location_to_start: bed } });
    return [next.id];
  }

  const touch = ({ tripId }: StoredDay) => trips.put(trips.get(tripId)!);

  return {
    /** Enters other stops of a day, and what is told of them. */
    rewrite(day: StoredDay, record: DayItinerary, entries: DayEntry[]): void {
      putDay(day, record, entries);
      touch(day);
    },

    /** Enters a day with another text than the one that was being written. */
    putWritten(day: StoredDay): void {
      database.run('DELETE FROM texts_due WHERE day_id = ?', day.id);
      const record = { ...day.record, description_status: 'ready' };
      trips.putDay({ ...day, record, former: undefined });
    },

    /** What the change with this key has made before. */
    known: (dayId: number, name: string): Made | undefined =>
      database.get<Made>(
        'SELECT row, place FROM stop_changes WHERE day_id = ? AND name = ?',
        dayId,
        name,
      ),
    wasRemoved(dayId: number, row: number): boolean {
      return !!this.known(dayId, removal(row));
    },

    /** Without a position it goes before the last stop, which is most often the bed. */
    add(day: StoredDay, key: string, place: Place, position?: number) {
      const stops = day.record.destinations ?? [];
      const usual = stops.length >= 2 ? stops.length - 1 : stops.length;
      const made = { row: database.newId(), place: place.custom_place_id ?? null };
      const stop: TripStop = { ...place, trip_day_destination_id: made.row };
      const at = Math.min(stops.length, position ?? usual);
      putDay(day, withStops(day.record, [...stops.slice(0, at), stop, ...stops.slice(at)]));
      const days = wakeThere(day);
      remember(day.id, key, made);
      touch(day);
      return { ...made, days };
    },

    reorder(day: StoredDay, key: string, stops: TripStop[]): void {
      const ordered = withStopsInOrder(day, stops, tellingOf(trips.get(day.tripId)!));
      this.rewrite(day, ordered.record, toldOn(ordered));
      remember(day.id, key, { row: rowOf(stops[0]), place: null });
    },

    /** Answers the ids of all days that are others now. */
    setPlace(day: StoredDay, row: number, key: string, place: Place, scope: 'stay' | 'night') {
      const rowAt = ({ record }: StoredDay) =>
        (record.destinations ?? []).findIndex((stop) => stop.trip_day_destination_id === row);
      const index = rowAt(day);
      const former = day.record.destinations![index].stop_key;
      const put = ({ record }: StoredDay, at: number) =>
        record.destinations!.map((stop, i): TripStop => {
          const { trip_day_destination_id, booking, visit } = stop;
          return i === at ? { ...place, trip_day_destination_id, booking, visit } : stop;
        });
      const changed = new Map<number, DayItinerary>();

      if (nightIndex(day.record) !== index) {
        const destinations = put(day, index);
        const isStart = day.record.location_to_start?.stop_key === former;
        const start = isStart && { location_to_start: placeOf(destinations[index]) };
        changed.set(day.id, { ...day.record, destinations, ...start });
      } else {
        const days = trips.days(day.tripId);
        const here = days.findIndex(({ id }) => id === day.id);
        const sleepsThere = (at: number) => {
          const night = days[at] ? nightIndex(days[at].record) : -1;
          return night >= 0 && days[at].record.destinations![night].stop_key === former;
        };
        let [from, to] = [here, here];
        if (scope === 'stay') {
          while (sleepsThere(from - 1)) from--;
          while (sleepsThere(to + 1)) to++;
        }
        for (const one of days.slice(from, to + 1)) {
          const night = nightIndex(one.record);
          const destinations = put(one, night);
          // Now it is known where the night is spent.
          const asked = { ...one.record, destinations, stay: null };
          changed.set(one.id, sleepingAt(asked, destinations[night]));
        }
        const mornings =
          scope === 'stay' && from === 0 ? days.slice(0, to + 2) : days.slice(from + 1, to + 2);
        for (const one of mornings)
          if (one.record.location_to_start?.stop_key === former)
            changed.set(one.id, {
              ...(changed.get(one.id) ?? one.record),
              location_to_start: place,
            });
      }
      for (const [id, record] of changed)
        putDay(
          withOwnNames(trips.day(id)!, (one) => one === row),
          record,
        );
      const made = { row, place: place.custom_place_id ?? null };
      remember(day.id, key, made);
      touch(day);
      return { ...made, days: [...changed.keys()] };
    },

    /** Answers the ids of the other days that are others now. */
    remove(day: StoredDay, row: number): number[] {
      const stops = day.record.destinations ?? [];
      const at = stops.findIndex((stop) => stop.trip_day_destination_id === row);
      const left = stops.filter((_, i) => i !== at);
      const isStart = day.record.location_to_start?.stop_key === stops[at].stop_key;
      const isNight = at === nightIndex(day.record);
      const record = isNight ? { ...day.record, stay: null } : day.record;
      putDay(day, isStart || isNight ? withStops(record, left) : { ...record, destinations: left });
      const days = wakeThere(day);
      remember(day.id, removal(row), { row, place: null });
      touch(day);
      return days;
    },

    /** A place of the traveller's own, by its id, in any of their trips. */
    findPlace(owner: number, id: number): Place | null {
      const days = trips.ofOwner(owner, 'user_trip').flatMap((trip) => trips.days(trip.id));
      const stops = days.flatMap(({ record }) => record.destinations ?? []);
      const stop = stops.find(({ custom_place_id }) => custom_place_id === id);
      return stop ? placeOf(stop) : null;
    },

    changePlace(owner: number, id: number, fields: Partial<Place>): void {
      const change = <P extends Place | string | null | undefined>(place: P): P =>
        place && typeof place === 'object' && place.custom_place_id === id
          ? { ...place, ...fields }
          : place;
      for (const trip of trips.ofOwner(owner, 'user_trip')) {
        const days = trips
          .days(trip.id)
          .filter(({ record }) => record.destinations?.some((stop) => change(stop) !== stop));
        for (const day of days) {
          const { record } = day;
          const isNight = record.stay?.stop_key === `c:${id}` && fields.name;
          const rows = record.destinations?.filter((stop) => change(stop) !== stop).map(rowOf);
          trips.putDay({
            ...withOwnNames(day, (row) => !!fields.name && !!rows?.includes(row)),
            record: {
              ...record,
              destinations: record.destinations?.map(change),
              location_to_start: change(record.location_to_start),
              location_for_sleep: change(record.location_for_sleep),
              ...(isNight && { stay: { ...record.stay, name: fields.name } }),
            },
          });
        }
        if (days.length) trips.put(trip);
      }
    },

    /** Enters which texts are written by now. */
    finishTexts(): void {
      const sql = 'SELECT day_id FROM texts_due WHERE due <= ?';
      for (const { day_id } of database.all<{ day_id: number }>(sql, now()))
        database.together(() => {
          const day = trips.day(day_id);
          if (!day) return database.run('DELETE FROM texts_due WHERE day_id = ?', day_id);
          this.putWritten(day);
          touch(day);
        });
    },
  };
}
