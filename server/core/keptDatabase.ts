import { createHash } from 'node:crypto';
import { closeSync, existsSync, openSync, readSync, renameSync } from 'node:fs';
import { openDatabase, type Database } from './database';
import { openStates } from './stateOf';

/** Raise it when documents that are stored already can't be read any more. Tables count by themselves. */
const DOCUMENTS = 2;

/** The mark of a database of this version: it follows from the tables that the topics make. */
function currentMark(): number {
  const database = openDatabase(':memory:', Date.now);
  openStates({ database, now: Date.now, planningTime: 0, moveClock: () => undefined });
  const tables = database.all('SELECT sql FROM sqlite_schema ORDER BY name');
  database.close();
  const text = JSON.stringify([DOCUMENTS, tables]);
  return createHash('sha256').update(text).digest().readInt32BE();
}

/**
 * SQLite's `user_version`, read from the file's head: SQLite itself would hold on to the file, which then
 * can't be renamed safely.
 */
function markOf(path: string): number {
  const head = Buffer.alloc(64);
  const file = openSync(path, 'r');
  readSync(file, head);
  closeSync(file);
  return head.readInt32BE(60);
}

function putAside(path: string): string {
  const nameOf = (count: number) => path.replace(/\.db$/, `-old-${count}.db`);
  let count = 1;
  while (existsSync(nameOf(count))) count++;
  // The database itself goes last: a start that was cut short is made up for by the next.
  for (const end of ['-wal', '-shm', ''])
    if (existsSync(path + end)) renameSync(path + end, nameOf(count) + end);
  return nameOf(count);
}

/** The database of the last run, or a new one where this version can't read that. */
export function keptDatabase(path: string, now: () => number): Database {
  const mark = currentMark();
  const isThere = existsSync(path);
  if (isThere && markOf(path) === mark) return openDatabase(path, now);

  const old = isThere && putAside(path);
  const database = openDatabase(path, now);
  database.run(`PRAGMA user_version = ${mark}`);
  // Into the file's head, where the next start looks for it.
  database.get('PRAGMA wal_checkpoint');
  if (old) {
    // Browsers still know trips of before by their ids, which no new one may have.
    const seconds = Math.floor(now() / 1000);
    database.run("UPDATE counters SET last = ? WHERE name = 'id'", seconds);
    console.log(
      `This version of Velmora can't read the database of the last run. It is kept as ${old}, and the app starts with an empty one.`,
    );
  }
  return database;
}
