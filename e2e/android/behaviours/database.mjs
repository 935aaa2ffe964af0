// expo-sqlite on a real SQLite.
import fs from 'node:fs';
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';

const FINALIZED = 'Access to closed resource';

/**
 * Both maps are keyed by the instances the app holds, so connections and prepared queries stay out
 * of those objects and can be collected along with them.
 */
export default function database({ root, storage }) {
  // Resolved as if from `root`, so it is the libsql installed for that folder, not one beside this
  // file.
  const Sqlite = createRequire(join(root, 'package.json'))('libsql');
  const databases = new WeakMap();
  const statements = new WeakMap();
  // Guards every use of a statement: one that was never prepared, or was finalized already, throws
  // here.
  const stateOf = (statement) => {
    if (!statements.has(statement)) throw new Error(FINALIZED);
    return statements.get(statement);
  };
  const NativeDatabase = {
    constructor(path) {
      // SQLite creates a missing file but not a missing folder.
      fs.mkdirSync(dirname(path), { recursive: true });
      databases.set(this, new Sqlite(path));
    },
    execAsync(source) {
      databases.get(this).exec(source);
    },
    prepareAsync(statement, source) {
      statements.set(statement, { query: databases.get(this).prepare(source), rows: [] });
    },
  };
  const NativeStatement = {
    /** Takes the first step, whose row it answers. Values come by their places. */
    runAsync(_, params, blobs) {
      const state = stateOf(this);
      // Integer keys are listed in rising order, so the two halves interleave: params {0: 'a', 2:
      // 'c'} with blobs {1: b} bind as 'a', b, 'c'.
      const values = Object.values({ ...params, ...blobs });
      if (!state.query.reader) {
        const { lastInsertRowid, changes } = state.query.run(...values);
        return { lastInsertRowId: Number(lastInsertRowid), changes, firstRowValues: [] };
      }
      // All rows are read now, as arrays of column values. Of three rows the first is answered
      // here, and the other two wait for `getAllAsync`.
      state.rows = state.query.all(...values).map(Object.values);
      return { lastInsertRowId: 0, changes: 0, firstRowValues: state.rows.shift() ?? [] };
    },
    getAllAsync() {
      // Empties the list as it answers, so a second call gives [].
      return stateOf(this).rows.splice(0);
    },
    getColumnNamesAsync() {
      const { query } = stateOf(this);
      return query.reader ? query.columns().map(({ name }) => name) : [];
    },
    finalizeAsync() {
      statements.delete(this);
    },
  };
  return {
    expo: {
      ExpoSQLite: {
        defaultDatabaseDirectory: join(storage.documents, 'SQLite'),
        __classes: { NativeDatabase, NativeStatement },
      },
    },
  };
}
