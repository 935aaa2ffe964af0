/*
 * Keeps the passengers of each account in one SQL table and serves them over three routes that
 * list, add and delete. A passenger is stored as JSON text beside the account's id, and the row's
 * own id is joined to it again on reading. The routes take the account from `fullAccount`, and the
 * reads and the delete filter by its id, so a row is reached only through its own account.
 */
import { Hono } from 'hono';
import type { FlightPassenger, SavedPassenger } from '@/records/booking';
import type { Backend, ServerEnv } from '../core/backend';
import { fullAccount, idParam, jsonBody, textField } from '../core/caller';
import { Refusal } from '../core/refusal';
import { stateOf } from '../core/stateOf';

/** Those whom a traveller has booked for before. */
export const savedPassengerRoutes = new Hono<ServerEnv>();

interface Row {
  id: number;
  doc: string;
}

const savedPassengersOf = stateOf(({ database }: Backend) => {
  database.run(`CREATE TABLE IF NOT EXISTS saved_passengers (
    id INTEGER PRIMARY KEY, user_id INTEGER NOT NULL, doc TEXT NOT NULL, UNIQUE (user_id, doc))`);
  const all = (userId: number) =>
    database
      .all<Row>('SELECT id, doc FROM saved_passengers WHERE user_id = ? ORDER BY id', userId)
      .map(({ id, doc }): SavedPassenger => ({ ...(JSON.parse(doc) as FlightPassenger), id }));
  return {
    all,
    /** Somebody who is known already is nobody new. */
    add(userId: number, passenger: FlightPassenger): SavedPassenger {
      // The JSON text is also what tells duplicates apart, so the order of the fields matters: the
      // same person with fields in another order would become a second row.
      const values = [database.newId(), userId, JSON.stringify(passenger)];
      database.run('INSERT OR IGNORE INTO saved_passengers VALUES (?, ?, ?)', ...values);
      // If the insert was ignored, the id drawn above is in no row. Reading by text finds the id
      // that the passenger already has.
      const { id } = database.get<Row>(
        'SELECT id, doc FROM saved_passengers WHERE user_id = ? AND doc = ?',
        ...[userId, values[2]],
      )!;
      return { ...passenger, id };
    },
    remove: (userId: number, id: number) =>
      database.run('DELETE FROM saved_passengers WHERE user_id = ? AND id = ?', userId, id),
  };
});

savedPassengerRoutes.get('/saved_passengers', (call) =>
  call.json({ passengers: savedPassengersOf(call.get('backend')).all(fullAccount(call).id) }),
);

savedPassengerRoutes.post('/saved_passengers', async (call) => {
  const { id } = fullAccount(call);
  // A body without a passenger gives an empty object, so that the fields below have something to
  // be read from.
  const given = ((await jsonBody(call)).passenger ?? {}) as Record<string, unknown>;
  const text = (name: string) => textField(given, name).trim();
  if (!text('given_name') || !text('family_name')) throw new Refusal(422, 'A traveler has a name');
  const passenger = savedPassengersOf(call.get('backend')).add(id, {
    title: text('title') === 'ms' ? 'ms' : 'mr',
    gender: text('gender') === 'f' ? 'f' : 'm',
    given_name: text('given_name'),
    family_name: text('family_name'),
    born_on: text('born_on'),
    email: text('email'),
    phone_number: text('phone_number'),
  });
  return call.json({ passenger });
});

savedPassengerRoutes.delete('/saved_passengers/:id', (call) => {
  // An id that is gone or belongs to another account matches no row, and the answer is the same
  // success.
  savedPassengersOf(call.get('backend')).remove(fullAccount(call).id, idParam(call, 'id'));
  return call.json({ success: true });
});
