import Libsql from 'libsql';

type Value = string | number | null;

/** The server's one SQLite file. What a call has written when it returns outlives the process. */
export interface Database {
  run(sql: string, ...values: Value[]): number;
  get<Row>(sql: string, ...values: Value[]): Row | undefined;
  all<Row>(sql: string, ...values: Value[]): Row[];
  /** All of the work or none of it. May stand inside another transaction. */
  together<Result>(work: () => Result): Result;
  /**
   * One series for everything that has an id. No number is ever given twice, so an id that is sent
   * to the wrong address finds nothing there.
   */
  newId(): number;
  /** The time of a change, later than that of every change before. */
  stamp(): string;
  close(): void;
}

export function openDatabase(path: string, now: () => number): Database {
  const file = new Libsql(path);
  file.pragma('journal_mode = WAL');
  file.pragma('synchronous = NORMAL');
  file.exec(`
    CREATE TABLE IF NOT EXISTS counters (name TEXT PRIMARY KEY, last INTEGER NOT NULL);
    INSERT OR IGNORE INTO counters VALUES ('id', 1000), ('stamp', 0);
  `);

  // Values go in as one list: a lone null as an argument of its own makes the driver fail.
  const prepared = new Map<string, Libsql.Statement>();
  const statement = (sql: string) => {
    const known = prepared.get(sql) ?? file.prepare(sql);
    prepared.set(sql, known);
    return known;
  };

  const database: Database = {
    run: (sql, ...values) => statement(sql).run(values).changes,
    get: <Row>(sql: string, ...values: Value[]) => statement(sql).get(values) as Row | undefined,
    all: <Row>(sql: string, ...values: Value[]) => statement(sql).all(values) as Row[],
    together: (work) => (file.inTransaction ? work() : file.transaction(work)()),
    newId: () => count("UPDATE counters SET last = last + 1 WHERE name = 'id' RETURNING last"),
    stamp: () =>
      new Date(
        count(
          "UPDATE counters SET last = max(last + 1, ?) WHERE name = 'stamp' RETURNING last",
          now(),
        ),
      ).toISOString(),
    close: () => void file.close(),
  };
  const count = (sql: string, ...values: Value[]) =>
    database.get<{ last: number }>(sql, ...values)!.last;
  return database;
}
