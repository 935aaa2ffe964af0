import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer({ planSeconds: 0.05 });
});
afterAll(() => server.close());

async function traveller(name: string) {
  const { token, user } = await openPhone(server.origin).post('/dev/sample', { name });
  const phone = openPhone(server.origin, token);
  const list = `/users/${user.id}/user_trip_preferences`;
  const { trips } = await phone.get(list);
  const path = `${list}/${trips[0].id}/trip_expenses`;
  return {
    ...phone,
    token,
    path,
    list: () => phone.get(`${path}.json`),
    async upload(content: string, filename: string, type = 'text/plain') {
      const body = new FormData();
      body.append('file', new Blob([content], { type }), filename);
      const headers = { Authorization: `Bearer ${token}` };
      return fetch(`${server.origin}${path}.json`, { method: 'POST', headers, body });
    },
  };
}

const moveOn = (addMs: number) => openPhone(server.origin).post('/dev/clock', { addMs });
const paid = (amount: number, currency: string, category = 'food') => ({
  amount,
  currency,
  category,
  description: '',
});

test('three currencies make one sum, which adds up to the coin', async () => {
  const maya = await traveller('maya');
  for (const body of [paid(12.5, 'EUR'), paid(3333, 'JPY', 'visa'), paid(9.99, 'USD')])
    await maya.post(`${maya.path}.json`, body);
  await maya.post(`${maya.path}.json`, paid(7000, 'XOF'));
  const { expenses, summary, traveler_count } = await maya.list();
  const [home, foreign] = summary[0].currency === 'EUR' ? summary : summary.toReversed();
  const shown = expenses
    .filter(({ currency }: { currency: string }) => currency !== 'XOF')
    .map((one: any) => one.converted_amount ?? one.amount);
  const cents = shown.reduce((sum: number, one: number) => sum + Math.round(one * 100), 0);
  expect(Math.round(home.total * 100)).toBe(cents);
  expect(home).toMatchObject({ currency: 'EUR', converted: true, by_category: { visa: 20 } });
  expect(home.per_person).toBeCloseTo(home.total / traveler_count, 1);
  // Nobody here knows what it is worth.
  expect(foreign).toMatchObject({ currency: 'XOF', converted: false, total: 7000 });
});

test('a duplicate counts once the cost it was taken for is deleted or corrected', async () => {
  const layla = await traveller('layla');
  const cost = async () => {
    const { expense } = await layla.post(`${layla.path}.json`, paid(8, 'AED'));
    return `${layla.path}/${expense.id}.json`;
  };
  for (const mend of [
    (path: string) => layla.call('DELETE', path),
    (path: string) => layla.call('PATCH', path, paid(0, 'AED')),
  ]) {
    const path = await cost();
    const { expense } = await (await layla.upload('Kiosk\nTotal AED 8.00', 'kiosk.txt')).json();
    await moveOn(3000);
    expect((await layla.list()).expenses[0]).toMatchObject({ status: 'duplicate' });
    await mend(path);
    const { expenses, summary } = await layla.list();
    expect(expenses[0]).toMatchObject({ id: expense.id, status: 'completed' });
    expect(summary).toMatchObject([{ total: 8 }]);
    await layla.call('DELETE', `${layla.path}/${expense.id}.json`);
  }
});

test('a receipt counts once, however often it is handed in', async () => {
  const emil = await traveller('emil');
  const receipt = 'Trattoria da Nino\n2031-05-02\nTotale 5\nTotal EUR 42.00';
  for (const name of ['a.txt', 'again.txt']) {
    const { expense } = await (await emil.upload(receipt, name)).json();
    expect(expense).toMatchObject({ status: 'pending', trip_document: { filename: name } });
  }
  await emil.upload('Dear diary', 'diary.txt');
  expect((await emil.list()).summary).toEqual([]);
  await moveOn(3000);
  const { expenses, summary } = await emil.list();
  expect(expenses.map(({ status }: { status: string }) => status)).toEqual([
    ...['failed', 'duplicate', 'completed'],
  ]);
  expect(summary).toMatchObject([{ total: 42, by_category: { food: 42 }, converted: false }]);

  const [diary, copy] = expenses;
  await emil.call('PATCH', `${emil.path}/${copy.id}.json`, { keep: true });
  await emil.call('PATCH', `${emil.path}/${diary.id}.json`, paid(1, 'EUR', 'shopping'));
  expect((await emil.list()).summary).toMatchObject([{ total: 85 }]);
  expect((await emil.call('DELETE', `${emil.path}/${copy.id}.json`)).status).toBe(204);
  expect((await emil.list()).summary).toMatchObject([{ total: 43 }]);
});

test('a paper of the trip joins its costs, and says when it has done so before', async () => {
  const [ines, maya] = [await traveller('ines'), await traveller('maya')];
  const documents = ines.path.replace('trip_expenses', 'trip_documents');
  const keep = async (doc_type: string) => {
    const body = new FormData();
    body.append('doc_type', doc_type);
    body.append('file', new Blob(['Tram ticket\nTotal EUR 3.00'], { type: 'text/plain' }), 'a.txt');
    const headers = { Authorization: `Bearer ${ines.token}` };
    return (await fetch(server.origin + documents, { method: 'POST', headers, body })).json();
  };
  const { document, expense } = await keep('ticket');
  expect(expense).toBeNull();
  const count = () => ines.post(`${ines.path}.json`, { trip_document_id: document.id });
  // The first answer may be lost.
  expect((await count()).expense.id).toBe((await count()).expense.id);
  expect(await keep('receipt')).toMatchObject({ expense_duplicate: true });
  await moveOn(3000);
  expect((await ines.list()).summary).toMatchObject([{ total: 3 }]);
  const stolen = await maya.call('POST', maya.path, { trip_document_id: document.id });
  expect(stolen.status).toBe(404);
});

test('nobody sees what others pay, and nothing but receipts and sums is taken', async () => {
  const [maya, emil] = [await traveller('maya'), await traveller('emil')];
  expect((await emil.call('GET', `${maya.path}.json`)).status).toBe(404);
  const refused = await emil.call('POST', `${emil.path}.json`, { ...paid(1, ''), amount: null });
  expect(refused).toMatchObject({ status: 422, body: { error: 'amount_required' } });
  const program = await emil.upload('MZ', 'setup.exe', 'application/x-msdownload');
  expect(await program.json()).toEqual({ error: 'type_not_allowed' });
});
