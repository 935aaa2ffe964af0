import type { Context } from 'hono';
import type { SignInAnswer } from '../src/records/user';
import type { Account, Accounts } from './store/accounts';
import type { Database } from './store/database';
import type { Notifications } from './store/notifications';
import type { Trips } from './store/trips';
import type { TripDesk } from './trips/tripDesk';

/** What every route works with. */
export interface Backend {
  now: () => number;
  /** Puts the server's clock ahead, for tests that must not wait. */
  moveClock: (time: number) => void;
  database: Database;
  accounts: Accounts;
  trips: Trips;
  notifications: Notifications;
  desk: TripDesk;
  /** Sign-ins by QR code that are under way, by their session token. */
  qrLogins: Map<string, QrLogin>;
}

export type QrLogin =
  | { status: 'pending' | 'expired' }
  | { status: 'authenticated'; account: Account; answer?: SignInAnswer };

export interface ServerEnv {
  Variables: { backend: Backend; account: Account | null };
}

export type Call = Context<ServerEnv>;
