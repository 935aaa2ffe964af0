/*
 * Keeps street files in the database and builds them in the background. Ordering adds a row
 * without a body, and asking for its status starts the build that fills it in. What is being built
 * and what has failed is known only in memory, so after a restart an unfinished row is built anew
 * once its status is asked for.
 */
import type { Backend } from '../core/backend';
import { stateOf } from '../core/stateOf';
import { dayStops } from '../directions/routeStops';
import { metersBetween, type LatLng } from '../invented/land/geometry';
import { prepareMaps } from '../invented/land/prepareMaps';
import { tripsOf } from '../trips/trips';
import { streetFileFor } from './streetFile';

/** What the app is told of a trip's file. */
interface StreetFileStatus {
  /**
   * Left out when there is no file to ask about again.
   */
  id?: number;
  status: 'pending' | 'ready' | 'failed' | 'unavailable' | 'not_built';
  byte_size?: number;
  estimated_bytes?: number;
}

interface Row {
  id: number;
  trip_id: number;
  stops: string;
  /** Null until it is built, empty when there are no streets. */
  body: string | null;
}

/** Stops within this many metres stand in one town. */
const ONE_TOWN = 12_000;
const BYTES_OF_A_TOWN = 450_000;

/**
 * Counts a stop as a new town only if it is far enough from those counted so far. Two stops 5 km
 * apart and a third 100 km away make two towns, so 900,000 bytes.
 */
function estimate(stops: LatLng[]): number {
  const towns: LatLng[] = [];
  for (const stop of stops)
    if (!towns.some((town) => metersBetween(town, stop) < ONE_TOWN)) towns.push(stop);
  return towns.length * BYTES_OF_A_TOWN;
}

function openStreetFiles(backend: Backend) {
  const { database } = backend;
  database.run(`CREATE TABLE IF NOT EXISTS street_files (
    id INTEGER PRIMARY KEY, trip_id INTEGER NOT NULL, stops TEXT NOT NULL, body TEXT)`);
  const building = new Set<number>();
  const failed = new Set<number>();

  const stopsOf = (tripId: number): LatLng[] =>
    tripsOf(backend)
      .days(tripId)
      .flatMap(dayStops)
      .map(({ lat, lng }) => ({ lat, lng }));

  async function build({ id, stops }: Row): Promise<void> {
    // Runs before the first await, so a second status call finds the id and doesn't start another
    // build.
    building.add(id);
    try {
      await prepareMaps();
      const text = await streetFileFor(JSON.parse(stops) as LatLng[]);
      // An empty text records that there are no streets; null would have it built again.
      database.run('UPDATE street_files SET body = ? WHERE id = ?', text ?? '', id);
    } catch (error) {
      console.error(`Street file ${id} failed:`, error);
      failed.add(id);
    } finally {
      building.delete(id);
    }
  }

  function statusOf(row: Row): StreetFileStatus {
    const { id, body } = row;
    if (body) return { id, status: 'ready', byte_size: Buffer.byteLength(body) };
    if (body === '') return { status: 'unavailable' };
    // Must come before the build below, or each status call would retry a failed file.
    if (failed.has(id)) return { id, status: 'failed' };
    // The server may have ended in the middle of it.
    if (!building.has(id)) void build(row);
    return { id, status: 'pending' };
  }

  // Compares the stops as text, so a moved, added or reordered stop finds no file.
  const ofTrip = (tripId: number, stops: LatLng[]) =>
    database.get<Row>(
      'SELECT * FROM street_files WHERE trip_id = ? AND stops = ?',
      tripId,
      JSON.stringify(stops),
    );
  const get = (id: number) => database.get<Row>('SELECT * FROM street_files WHERE id = ?', id);

  return {
    get,
    statusOf,
    /** The trip's file as it is now; starts nothing. */
    look(tripId: number): StreetFileStatus {
      const stops = stopsOf(tripId);
      if (!stops.length) return { status: 'unavailable' };
      const row = ofTrip(tripId, stops);
      // A file that is pending, failed or empty also counts as not built here.
      return row?.body ? statusOf(row) : { status: 'not_built', estimated_bytes: estimate(stops) };
    },
    /** Has it built, unless there is one for the trip's stops. */
    order(tripId: number): StreetFileStatus {
      const stops = stopsOf(tripId);
      if (!stops.length) return { status: 'unavailable' };
      const known = ofTrip(tripId, stops);
      // Who asks again after a failure wants another try.
      if (known) {
        // With the failure forgotten, statusOf goes on to build; a finished file is simply
        // reported.
        failed.delete(known.id);
        return statusOf(known);
      }
      // Clears the trip's files for earlier stops, and those of trips that are gone.
      database.run(
        'DELETE FROM street_files WHERE trip_id = ? OR trip_id NOT IN (SELECT id FROM trips)',
        tripId,
      );
      const id = database.newId();
      database.run(
        'INSERT INTO street_files VALUES (?, ?, ?, NULL)',
        id,
        tripId,
        JSON.stringify(stops),
      );
      // The fresh row has a null body, so this call starts its build and returns pending.
      return statusOf(get(id)!);
    },
  };
}

export const streetFilesOf = stateOf(openStreetFiles);
