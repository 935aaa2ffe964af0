import { withTimeout } from '../client/networkErrors';
import type { User } from '@/records/user';

export interface SessionState {
  /** Guests are users too. */
  user: User | null;
  token: string | null;
  isLoading: boolean;
}

export interface Ending {
  /** A session that expired keeps the offline downloads and the edits that still wait. */
  reason: 'signedOut' | 'expired';
  user: User | null;
}

/** What a room does when a session ends. */
export interface EndingStep {
  /** At sign-out, while the account can still be reached: sends what waits, then drops it. */
  send?: (user: User) => unknown;
  /** Forgets what belongs to the account. */
  clear?: (ending: Ending) => unknown;
}

/** What the traveller should be told or asked. */
export type SessionNotice =
  | { kind: 'expired' }
  | { kind: 'accountRequired' }
  | { kind: 'guestTripsWaiting'; message: string };

/** How long one step may hold up a sign-in or a sign-out. */
const STEP_MS = 15_000;

/** Runs a step whose failure must not keep the others from running. */
export const attempt = async (
  what: string,
  step: () => unknown,
  ms: number = STEP_MS,
): Promise<void> => {
  try {
    await withTimeout(Promise.resolve(step()), ms, what);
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
