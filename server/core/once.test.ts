/*
 * Sends the same call more than once to a running server and checks that the first answer comes
 * back and nothing more is made. The tests share one server, so they keep apart by their accounts,
 * and within an account by the client keys `a`, `b` and `c`.
 */
import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer({ planSeconds: 0 });
});
afterAll(() => server.close());

/**
 * Goes out as a multipart form, so `once` finds the key among the form's fields; the expense with
 * key `c` further down takes the way through JSON.
 */
async function sendReceipt(phone: ReturnType<typeof openPhone>, path: string, client_key: string) {
  const body = new FormData();
  body.append('file', new File(['x'], 'Dinner 20.00 EUR.png', { type: 'image/png' }));
  body.append('client_key', client_key);
  const headers = { Authorization: `Bearer ${phone.token()}` };
  return (await fetch(server.origin + path, { method: 'POST', headers, body })).json();
}

test('a receipt that arrives twice, also at the same time, is one expense, for its account alone', async () => {
  const enter = async (name: string) => {
    const { token, user } = await openPhone(server.origin).post('/dev/sample', { name });
    const phone = openPhone(server.origin, token);
    const trips = `/users/${user.id}/user_trip_preferences`;
    const path = `${trips}/${(await phone.get(trips)).trips[0].id}/trip_expenses`;
    return { phone, path, send: (key: string) => sendReceipt(phone, path, key) };
  };
  const { phone, path, send } = await enter('maya');
  // Neither waits for the other here: the later one finds the name in `underWay`, waits until the
  // first answer is stored, and then reads that.
  const [first, second] = await Promise.all([send('a'), send('a')]);
  expect(second).toEqual(first);
  // The stored answer outlives the expense. The third sending still gets the old body, and the
  // empty list shows that no expense was made for it.
  await phone.call('DELETE', `${path}/${first.expense.id}`);
  expect(await send('a')).toEqual(first);
  expect((await phone.get(path)).expenses).toEqual([]);
  expect((await send('b')).expense.id).not.toBe(first.expense.id);

  const layla = await enter('layla');
  // An answer is stored under account, path and key together, so the same `a` from another account
  // finds nothing.
  expect((await layla.send('a')).expense.id).not.toBe(first.expense.id);

  // What was refused is no answer to keep.
  const sent = { category: 'food', currency: 'EUR', client_key: 'c' };
  // Without an amount the call is refused with 422, which isn't stored; the same key is therefore
  // still free for the 201.
  expect((await phone.call('POST', path, sent)).status).toBe(422);
  expect((await phone.call('POST', path, { ...sent, amount: 5 })).status).toBe(201);
});

test('what a guest has sent is known when it comes again from their account', async () => {
  const phone = openPhone(server.origin);
  const { user: guest } = await phone.beGuest();
  const { user_trip_preference: trip } = await phone.plan('2 days in Porto');
  // The address holds the user's id, which may be another after signing in. `once` cuts
  // `/users/<id>` off before it compares paths.
  const send = (userId: number) =>
    sendReceipt(phone, `/users/${userId}/user_trip_preferences/${trip.id}/trip_documents`, 'a');
  const first = await send(guest.id);
  const { user } = await phone.signInWithGoogle('Ida');
  expect(await send(user.id)).toEqual(first);
});
