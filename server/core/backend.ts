import type { Context } from 'hono';
import type { User } from '../../src/records/user';
import type { Database } from './database';

/** What every topic works with. */
export interface Backend {
  now: () => number;
  /** Puts the server's clock ahead, for tests that must not wait. */
  moveClock: (time: number) => void;
  database: Database;
  /** Milliseconds that the planning of a trip takes, or of one chapter of a long trip. */
  planningTime: number;
}

/** Who is behind a request: the user's record, and what only the server knows of them. */
export interface Account {
  id: number;
  user: User;
  /** IANA name, as the phone last told it. */
  timeZone: string | null;
}

export interface ServerEnv {
  Variables: { backend: Backend; account: Account | null };
}

export type Call = Context<ServerEnv>;
