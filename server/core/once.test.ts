import { openPhone, startTestServer } from '../testing/phone';

test('a receipt that arrives twice, also at the same time, is one expense, for its account alone', async () => {
  const server = await startTestServer({ planSeconds: 0 });
  try {
    const enter = async (name: string) => {
      const { token, user } = await openPhone(server.origin).post('/dev/sample', { name });
      const phone = openPhone(server.origin, token);
      const trips = `/users/${user.id}/user_trip_preferences`;
      const path = `${trips}/${(await phone.get(trips)).trips[0].id}/trip_expenses`;
      const send = async (client_key: string) => {
        const body = new FormData();
        body.append('file', new File(['x'], 'Dinner 20.00 EUR.png', { type: 'image/png' }));
        body.append('client_key', client_key);
        const headers = { Authorization: `Bearer ${token}` };
        return (await fetch(server.origin + path, { method: 'POST', headers, body })).json();
      };
      return { phone, path, send };
    };
    const { phone, path, send } = await enter('maya');
    const [first, second] = await Promise.all([send('a'), send('a')]);
    expect(second).toEqual(first);
    await phone.call('DELETE', `${path}/${first.expense.id}`);
    expect(await send('a')).toEqual(first);
    expect((await phone.get(path)).expenses).toEqual([]);
    expect((await send('b')).expense.id).not.toBe(first.expense.id);

    const layla = await enter('layla');
    expect((await layla.send('a')).expense.id).not.toBe(first.expense.id);

    // What was refused is no answer to keep.
    const sent = { category: 'food', currency: 'EUR', client_key: 'c' };
    expect((await phone.call('POST', path, sent)).status).toBe(422);
    expect((await phone.call('POST', path, { ...sent, amount: 5 })).status).toBe(201);
  } finally {
    await server.close();
  }
});
