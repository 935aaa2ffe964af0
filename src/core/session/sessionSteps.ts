import { withTimeout } from '../client/networkErrors';
import type { User } from '@/records/user';

export interface SessionState {
  /** Guests are users too. */
  user: User | null;
  token: string | null;
  isLoading: boolean;
}

export interface Ending {
  /** After a session that expired, the account's things stay until somebody else comes. */
  reason: 'signedOut' | 'expired' | 'replaced';
  user: User | null;
}

/** Something that a traveller has entered and the backend doesn't have yet. */
export type Unsent = 'stop' | 'pin' | 'photo' | 'expense' | 'change';

/** What a room does when a session ends. */
export interface EndingStep {
  /** What the user has entered and isn't sent, one by one. A sign-out drops it. `sends`: what can be sent goes first. */
  unsent?: (user: User, sends: boolean) => Promise<readonly Unsent[]>;
  /** At sign-out, while the account can still be reached: sends what waits, then drops it. */
  send?: (user: User) => unknown;
  /** Ends what the user has under way. */
  clear?: (ending: Ending) => unknown;
}

/** What a room does when things of an account leave the phone. What is stored goes by the table of owners. */
export interface LeavingStep {
  /** Before that: ends what the table doesn't reach, such as alarms. */
  clear?: () => unknown;
  /** In the moment in which the next user is shown: empties the memory. */
  forget?: () => unknown;
}

/** What the traveller should be told or asked. */
export type SessionNotice =
  | { kind: 'expired' }
  | { kind: 'accountRequired'; pressedAt: number }
  | { kind: 'deletionPending' }
  | { kind: 'guestTripsWaiting'; message: string };

/** How long one step may hold up a sign-in or a sign-out. */
const STEP_MS = 15_000;

export const inTime = async (
  what: string,
  step: () => unknown,
  ms: number = STEP_MS,
): Promise<unknown> => withTimeout(Promise.resolve(step()), ms, what);

/** Runs a step whose failure must not keep the others from running. */
export const attempt = async (
  what: string,
  step: () => unknown,
  ms: number = STEP_MS,
): Promise<void> => {
  try {
    await inTime(what, step, ms);
  } catch (error) {
    console.warn(`[session] ${what}:`, error);
  }
};

export function listeners<T extends unknown[]>() {
  const all = new Set<(...news: T) => unknown>();
  return {
    all,
    add(listener: (...news: T) => unknown): () => void {
      all.add(listener);
      return () => void all.delete(listener);
    },
  };
}
