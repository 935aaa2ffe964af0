import { join } from 'node:path';

import { openDatabase } from '../core/database';
import type { RunningServer } from '../startServer';
import { freshFolder, openPhone, startTestServer } from '../testing/phone';

const data = freshFolder();
let server: RunningServer;
beforeAll(async () => {
  server = await startTestServer({ data });
});
afterAll(() => server.close());

async function signIn(name: string) {
  const { token, user } = await openPhone(server.origin).post('/dev/sample', { name });
  const phone = openPhone(server.origin, token);
  const { trips } = await phone.get(`/users/${user.id}/user_trip_preferences`);
  return { phone, token, path: `/users/${user.id}/user_trip_preferences/${trips[0].id}` };
}

async function upload(path: string, token: string, name: string, content: string, type: string) {
  const body = new FormData();
  body.append('file', new Blob([content], { type }), name);
  body.append('doc_type', 'other');
  const headers = { Authorization: `Bearer ${token}` };
  const url = `${server.origin}${path}/trip_documents.json`;
  const answer = await fetch(url, { method: 'POST', headers, body });
  return { status: answer.status, ...(await answer.json()) };
}

test.each([
  ['Dinner.txt', 'Receipt 17\nPaid by VISA 42.50 EUR', 'text/plain', 'receipt', 'Receipt 17'],
  [
    'Cena.txt',
    'Bar Sol, ticket 12\nRioja Reserva\nTotal 42,50 €\nVISA',
    'text/plain',
    'receipt',
    'Bar Sol, ticket 12',
  ],
  ['restaurant_bill.jpg', 'picture', 'image/jpeg', 'receipt', null],
  ['Tram.txt', 'Tram ticket\nTotal EUR 3.00', 'text/plain', 'ticket', 'Tram ticket'],
  ['Reisepass Maya.jpg', 'picture', 'image/jpeg', 'passport', null],
  ['Notes.txt', 'Socks', 'text/plain', 'other', 'Socks'],
])('%s is read in a moment', async (name, content, type, doc_type, description) => {
  const { phone, token, path } = await signIn('maya');
  const { document } = await upload(path, token, name, content, type);
  expect(document).toMatchObject({ doc_type: 'other', analysis_status: 'pending' });
  await phone.post('/dev/clock', { addMs: 3000 });
  const { documents } = await phone.get(`${path}/trip_documents`);
  expect(documents[0]).toMatchObject({ doc_type, description, analysis_status: 'completed' });
});

test('a paper has its own name, also when a phone sends it', async () => {
  const { token, path } = await signIn('maya');
  const { document } = await upload(path, token, 'Caf%C3%A9%20bill.txt', 'Tea', 'text/plain');
  expect(document).toMatchObject({ name: 'Café bill', filename: 'Café bill.txt' });
});

test('nobody else gets at a paper, also by way of a trip of their own', async () => {
  const maya = await signIn('maya');
  const emil = await signIn('emil');
  const { document } = await upload(maya.path, maya.token, 'a.txt', 'Passport', 'text/plain');
  const paper = `/trip_documents/${document.id}`;
  for (const path of [maya.path, emil.path]) {
    expect(await emil.phone.call('GET', `${path}${paper}/download`)).toMatchObject({ status: 404 });
    expect(await emil.phone.call('DELETE', path + paper)).toMatchObject({ status: 404 });
  }
  const stranger = openPhone(server.origin);
  expect(await stranger.call('GET', `${maya.path}${paper}/download`)).toMatchObject({
    status: 401,
  });
  const page = await upload(maya.path, maya.token, 'a.html', '<script>', 'text/html');
  expect(page).toMatchObject({ status: 422, error: 'type_not_allowed' });
});

test('papers go with their trip', async () => {
  const { phone, token, path } = await signIn('ines');
  const { document } = await upload(path, token, 'a.txt', 'Passport', 'text/plain');
  const database = openDatabase(join(data, 'velmora.db'), Date.now);
  const kept = () => database.all('SELECT id FROM trip_documents WHERE id = ?', document.id);
  expect(kept()).toHaveLength(1);
  await phone.call('DELETE', path);
  expect(kept()).toEqual([]);
  database.close();
});
