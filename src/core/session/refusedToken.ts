import { refreshGuestToken } from './guest';
import type { HeldSession } from './heldSession';
import { afterRenewal, type Renewal } from './sessionRules';

interface Refusal {
  token: string;
  /** Somebody wants the traveller to know when the session ends. */
  tell: boolean;
  done: Promise<void>;
}

const renew = (): Promise<Renewal> =>
  refreshGuestToken().catch((error) => {
    console.warn('[session] could not renew the guest session:', error);
    return 'failed';
  });

/**
 * What follows when the backend takes a token no more: the guest account of this phone gets a fresh
 * one, any other session ends. Each token is handled once, whoever reports it.
 */
export function createRefusedToken({ store, change, enter, end, notify }: HeldSession) {
  let running: Refusal | null = null;

  async function renewOrExpire(refusal: Refusal): Promise<void> {
    if (store.getState().token !== refusal.token) return;
    const renewal = await renew();
    const isNews = await change(async () => {
      const outcome = afterRenewal(refusal.token, renewal, store.getState());
      if (outcome === 'asBefore') return false;
      await (outcome.next ? enter(outcome.next) : end('expired'));
      return outcome.tell;
    });
    if (isNews && refusal.tell) notify({ kind: 'expired' });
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
