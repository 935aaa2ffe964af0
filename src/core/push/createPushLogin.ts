import { clock } from '@/platform/clock/clock';
import { latest } from '../tools/latest';
import type { Push } from '@/platform/notices/push.types';

/** The longest wait for the service to let the former account go. */
const LOGOUT_FLUSH_TIMEOUT_MS = 1500;
const LOGIN_VERIFY_DELAY_MS = 8000;
const LOGIN_VERIFY_MAX_RETRIES = 3;

const warn = (what: string, ...more: unknown[]) => console.warn(`[push] ${what}`, ...more);

/** The name under which the backend sends to an account. Null for what is no account's id. */
export function externalIdFor(userId: unknown): string | null {
  const id = String(userId ?? '').trim();
  return /^\d+$/.test(id) && id !== '0' ? `velmora_${id}` : null;
}

/** Keeps this phone tied to the account that is signed in, and to none after a sign-out. */
export function createPushLogin(push: Push) {
  const logins = latest();
  let stopCheck = () => {};
  let leaving: Promise<void> = Promise.resolve();

  const letGo = () =>
    new Promise<void>((resolve) => {
      const stops = [
        clock.after(LOGOUT_FLUSH_TIMEOUT_MS, end),
        push.onAccountChange((account) => !account && end()),
      ];
      function end() {
        stops.forEach((stop) => stop());
        resolve();
      }
    });

  function leave(): void {
    leaving = letGo();
    push.logout();
  }

  async function check(id: string, retries: number, isCurrent: () => boolean): Promise<void> {
    const account = await push.accountId();
    if (account === id || !isCurrent()) return;
    if (retries === LOGIN_VERIFY_MAX_RETRIES)
      return warn(`the service still knows ${account ?? 'nobody'} instead of ${id}, giving up`);
    // The service drops a login that meets another one of the same account.
    warn(`the service knows ${account ?? 'nobody'} instead of ${id}, signing in again`);
    push.login(id);
    checkLater(id, retries + 1, isCurrent);
  }

  function checkLater(id: string, retries: number, isCurrent: () => boolean): void {
    stopCheck();
    stopCheck = clock.after(LOGIN_VERIFY_DELAY_MS, () => {
      check(id, retries, isCurrent).catch((error) => warn('could not check the login:', error));
    });
  }

  async function tie(id: string): Promise<void> {
    stopCheck();
    const isCurrent = logins.begin();
    // The service may still name an account that it was told to let go.
    await leaving;
    const account = await push.accountId();
    if (!isCurrent()) return;
    if (account !== id) {
      leave();
      await leaving;
      if (!isCurrent()) return;
      push.login(id);
      checkLater(id, 0, isCurrent);
    }
    if (!(await push.askPermission())) warn('notifications are not allowed');
  }

  return {
    login(userId: unknown): void {
      const id = externalIdFor(userId);
      if (id) tie(id).catch((error) => warn('login failed:', error));
      else warn('this is no account:', userId);
    },
    logout(): void {
      logins.cancel();
      stopCheck();
      try {
        leave();
      } catch (error) {
        warn('logout failed:', error);
      }
    },
  };
}
