import { randomBytes } from 'node:crypto';
import type { BookingDocument } from '../../src/records/trip';
import type { Backend } from '../core/backend';
import { stateOf } from '../core/stateOf';
import { linesOf } from '../planner/reading/ownPlan/readItinerary';
import { flightNumbersIn } from '../planner/reading/ownPlan/flightNumbers';
import { namedFlight } from '../planner/reading/ownPlan/namedFlight';
import { readBookings } from '../planner/reading/ownPlan/readBookings';
import { readFlights } from '../planner/reading/ownPlan/readFlights';
import { whenTripIsDeleted } from '../trips/deletedTrips';
import { tripsOf } from '../trips/trips';

export interface StoredDocument {
  name: string;
  type: string;
  /** Base64. */
  data: string;
}

/** The pages and pictures that a browser may show. Anything else could carry a script. */
export const SHOWN_TYPES = /^(application\/pdf|image\/(png|jpeg|webp|gif)|text\/plain)$/;

const kindOf = (type: string) =>
  type === 'application/pdf' ? 'pdf' : type.startsWith('image/') ? 'image' : 'text';

const FILES = '/files/documents/';

export const documentsOf = stateOf(({ database, now }: Backend) => {
  database.run(
    'CREATE TABLE IF NOT EXISTS documents (token TEXT PRIMARY KEY, name TEXT, type TEXT, data TEXT)',
  );
  return {
    find: (token: string) =>
      database.get<StoredDocument>('SELECT name, type, data FROM documents WHERE token = ?', token),

    remove: (url: string) =>
      database.run('DELETE FROM documents WHERE token = ?', url.slice(FILES.length)),

    /** Keeps a file for a trip's record. It opens without a login, so nobody can guess its address. */
    keep({ name, type, data }: StoredDocument): BookingDocument {
      const token = randomBytes(18).toString('base64url');
      database.run('INSERT INTO documents VALUES (?, ?, ?, ?)', token, name, type, data);
      return {
        id: database.newId(),
        filename: name,
        file_url: FILES + token,
        file_type: kindOf(type),
        source_type: 'upload',
        created_at: new Date(now()).toISOString(),
      };
    },
  };
});

// What no other trip of a traveller names goes with the last one, and the plan forgets it.
whenTripIsDeleted((backend, { record, plannedTrip }) => {
  const trips = tripsOf(backend);
  const gone = (record.booking_documents ?? []).filter(
    ({ file_url: file }) => file && !trips.isNamed(file),
  );
  for (const { file_url: file } of gone) documentsOf(backend).remove(file!);
  const plan = plannedTrip && trips.get(plannedTrip);
  if (!gone.length || !plan) return;
  const booking_documents = plan.record.booking_documents?.filter(
    ({ id }) => !gone.some((one) => one.id === id),
  );
  trips.put({ ...plan, record: { ...plan.record, booking_documents } });
});

const fileOf = (name: string, text: string): StoredDocument => ({
  name: `${name}.txt`,
  type: 'text/plain',
  data: Buffer.from(text).toString('base64'),
});

/** The confirmations that a text holds: those of hotels, each as a file of its own, or a ticket. */
export function bookingsIn(text: string, today: string): StoredDocument[] {
  const lines = linesOf(text);
  const { bookings } = readBookings(lines, today);
  if (bookings.length)
    return bookings.map((booking) =>
      fileOf(booking.name ?? booking.bookingNumber ?? booking.fromDate, booking.text),
    );
  const trip = readFlights(lines, today) ?? namedFlight(lines, today);
  const numbers = lines.flatMap(flightNumbersIn);
  return trip ? [fileOf([...new Set(numbers)].join(', ') || trip.fromDate, text)] : [];
}
