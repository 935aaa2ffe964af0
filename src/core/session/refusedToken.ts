import type { StateStore } from '../tools/createStateStore';
import type { User } from '@/records/user';

import { type GuestSignIn, refreshGuestToken } from './guest';
import type { Ending, SessionNotice, SessionState } from './sessionSteps';

interface SessionParts {
  store: StateStore<SessionState>;
  change: <T>(run: () => Promise<T>) => Promise<T>;
  enter: (token: string, user: User) => Promise<void>;
  end: (reason: Ending['reason']) => Promise<void>;
  notify: (notice: SessionNotice) => void;
}

interface Refusal {
  token: string;
  /** Somebody wants the traveller to know when the session ends. */
  tell: boolean;
  done: Promise<void>;
}

/**
 * What follows when the backend takes a token no more: the guest account of this phone gets a fresh
 * one, any other session ends. Each token is handled once, whoever reports it.
 */
export function createRefusedToken({ store, change, enter, end, notify }: SessionParts) {
  let running: Refusal | null = null;

  async function renewOrExpire(refusal: Refusal): Promise<void> {
    const { user, token } = store.getState();
    if (token !== refusal.token) return;
    let guest: GuestSignIn | null = null;
    try {
      guest = await refreshGuestToken();
    } catch (error) {
      console.warn('[session] could not renew the guest session:', error);
      // The guest account is still there: the next call tries again.
      if (user?.anonymous) return;
    }
    const expired = await change(async () => {
      if (store.getState().token !== refusal.token) return false;
      // An account's user must never be shown with the guest's token.
      const next = guest?.user ?? (user?.anonymous ? user : null);
      if (!guest || !next) {
        await end('expired');
        return true;
      }
      await enter(guest.token, next);
      // Who finds the guest's trips in place of their own is told why.
      return !user?.anonymous;
    });
    if (expired && refusal.tell) notify({ kind: 'expired' });
  }

  return (token: string, tell: boolean): Promise<void> => {
    if (running?.token !== token) {
      const refusal: Refusal = { token, tell, done: Promise.resolve() };
      running = refusal;
      refusal.done = renewOrExpire(refusal)
        .catch((error) => console.error('[session] could not handle a refused token:', error))
        .finally(() => {
          if (running === refusal) running = null;
        });
    }
    running.tell ||= tell;
    return running.done;
  };
}
