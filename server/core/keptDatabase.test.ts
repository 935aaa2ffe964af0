/*
 * Starts the server several times on one data folder and spoils the database file between the
 * starts. Each start has to find out by itself whether it can go on with the file, so the runs
 * depend on their order: the trip to Rome made first is looked for again at the very end.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { freshFolder, openPhone, startTestServer } from '../testing/phone';
import { openDatabase } from './database';

test('a database of this version is kept, and any other file is put aside as it is', async () => {
  const data = freshFolder();
  const [path, firstOld, secondOld] = ['', '-old-1', '-old-2'].map((end) =>
    join(data, `velmora${end}.db`),
  ) as [string, string, string];
  const log = jest.spyOn(console, 'log').mockImplementation();
  const run = async <Result>(visit: (origin: string) => Promise<Result>) => {
    const server = await startTestServer({ data });
    return visit(server.origin).finally(server.close);
  };
  const plan = (query: string) => run((origin) => openPhone(origin).plan(query));

  const { asked: rome } = await plan('2 days in Rome');
  const kept = await run((origin) => openPhone(origin).get(`/trips/${rome}/status`));
  expect(kept).toMatchObject({ state: 'planned' });
  expect(log).not.toHaveBeenCalled();

  // Byte 60 of the head is where `markOf` reads the version, so a 1 there makes an otherwise whole
  // database look like one of another version.
  const bytes = readFileSync(path);
  bytes.writeInt32BE(1, 60);
  writeFileSync(path, bytes);
  const { asked: oslo, state } = await plan('2 days in Oslo');
  expect(state).toBe('planned');
  // Ids count up from 1000 in a first database, but from the clock's seconds in one that replaces
  // another.
  expect(oslo).toBeGreaterThan(rome);
  expect(log).toHaveBeenLastCalledWith(expect.stringContaining(firstOld));

  // Seven bytes don't reach as far as the mark, which is then read as 0 from the zeroed buffer.
  // The name with 1 is taken by now, so this file gets 2.
  writeFileSync(path, 'damaged');
  expect(await plan('2 days in Vienna')).toMatchObject({ state: 'planned' });
  expect(readFileSync(secondOld, 'utf8')).toBe('damaged');
  const old = openDatabase(firstOld, Date.now);
  expect(old.all('SELECT id FROM trips WHERE id = ?', rome)).toHaveLength(1);
  old.close();
});
