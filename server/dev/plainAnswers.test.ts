/*
 * Checks the rewriting of answers from two sides: that the list of left-out fields agrees with the
 * table in the README, and that a small Hono app answers plainly after turn(true) and as usual
 * after turn(false). The second test sends one request three times through the same app, and the
 * first answer is the yardstick for the last, so their order matters.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Hono } from 'hono';
import type { Backend, ServerEnv } from '../core/backend';
import { KNOWN_TO_SOME, plainAnswersOf } from './plainAnswers';

test('what is left out is what the list names to other backends', () => {
  const list = readFileSync(join(__dirname, '../../src/records/README.md'), 'utf8');
  // Blocks are split at blank lines, so a blank line inside the table would cut it short.
  const [table] = list.split('\n\n').filter((part) => part.startsWith('| field'));
  const rows = table.split('\n').slice(2);
  // A row begins with its field, and may name others that everybody knows.
  const named = rows.map((row) =>
    [...row.split(' | ')[0].matchAll(/`([\w-]+)`/g)].map(([, name]) => name),
  );
  const leftOut = Object.keys(KNOWN_TO_SOME);
  expect(named.map(([field]) => field).filter((field) => !leftOut.includes(field))).toEqual([]);
  // In this direction a name may stand anywhere in a row's first cell, not just at its start.
  expect(leftOut.filter((field) => !named.flat().includes(field))).toEqual([]);
});

test('who is told to answer plainly does, until told otherwise', async () => {
  const { handler, turn } = plainAnswersOf({} as Backend);
  const app = new Hono<ServerEnv>().use(handler);
  // The first trip says null for its name and the second lacks it. The plain answer swaps this:
  // the first loses the field, the second gains a null.
  const trips = [{ id: 1, name: null, timezone: 'Asia/Tokyo' }, { id: 2 }];
  // The key 1 is no field name, so port_times counts as a table and gets no extra field, while the
  // record under it does.
  const port_times = { 1: { port: 'Bari' } };
  // The byte 255 is not valid UTF-8, so an answer that was read as text and written again would
  // come back changed.
  app.get('/picture', (call) => call.body(new Uint8Array([0, 255])));
  app.post('/trips', async (call) => {
    const { 'x-device-time-zone': zone = 'unknown' } = call.req.header();
    return call.json({
      sent: await call.req.json(),
      zone,
      timezone: 'Europe/Rome',
      trips,
      port_times,
    });
  });
  const headers = { 'Content-Type': 'application/json', 'X-Device-Time-Zone': 'Asia/Tokyo' };
  const body = JSON.stringify({ query: 'Rome', client_key: 'a' });
  const ask = async () => (await app.request('/trips', { method: 'POST', headers, body })).json();

  const usual = await ask();
  expect(usual).toMatchObject({ sent: { client_key: 'a' }, zone: 'Asia/Tokyo', trips });
  turn(true);
  const more = { known_to_nobody: expect.anything() };
  expect(await ask()).toEqual({
    sent: { query: 'Rome', ...more },
    zone: 'unknown',
    timezone: 'Europe/Rome',
    trips: [
      { id: 1, ...more },
      { id: 2, name: null, ...more },
    ],
    port_times: { 1: { port: 'Bari', ...more } },
    ...more,
  });
  const picture = await app.request('/picture');
  expect([...new Uint8Array(await picture.arrayBuffer())]).toEqual([0, 255]);
  turn(false);
  expect(await ask()).toEqual(usual);
});
