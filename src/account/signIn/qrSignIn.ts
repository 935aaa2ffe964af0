import { getApiUrl } from '@/core/client/env';
import { fetchWithTimeout, getNetworkErrorMessage, readJSON } from '@/core/client/networkErrors';
import { getGuestTokenToLink } from '@/core/session/guest';
import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { poll } from '@/core/tools/poll';
import type { SignInAnswer } from '@/records/user';

const POLL_MS = 2500;

export interface QrState {
  status: 'idle' | 'loading' | 'waiting' | 'authenticating' | 'expired' | 'error';
  /** Address of the code's picture. */
  picture: string | null;
  /** Why there is no code, as far as that is known. */
  problem?: string;
}

type QrCode = { session_token?: string; qr_code_png?: string };
type QrStatus = Omit<SignInAnswer, 'success'> & { status?: string };

async function ask<T>(path: string): Promise<T> {
  const answer = await fetchWithTimeout(getApiUrl(path));
  // The answer may hold a token, which a parser's complaint would quote.
  return readJSON<T>(answer).catch(() => {
    throw new Error('The answer is not JSON');
  });
}

/** Signs in with a code that WeChat reads: on another phone, or from a screenshot on this one. */
export function createQrSignIn() {
  const store = createStateStore<QrState>({ status: 'idle', picture: null }, { name: 'qrSignIn' });
  let stopPolling = () => {};
  /** The sign-in that the screen shows. An older one may still end well, but draws nothing. */
  let shown = {};

  function begin(onSuccess?: () => void): void {
    stopPolling();
    const mine = (shown = {});
    let signingIn = false;

    const show = (state: QrState) => {
      if (shown === mine) store.replaceState(state);
    };
    const fail = (error: unknown) =>
      show({ status: 'error', picture: null, problem: getNetworkErrorMessage(error, '') });
    const stop = (status: QrState['status']) => {
      if (shown === mine) stopPolling();
      show({ status, picture: null });
    };

    async function enter(answer: QrStatus): Promise<void> {
      // Polls overlap, so more than one may bring the good news.
      if (signingIn) return;
      signingIn = true;
      stop('authenticating');
      try {
        await session.signInWith({ ...answer, success: true });
      } catch (error) {
        console.warn('[signIn] WeChat QR failed:', (error as Error).message);
        return fail(error);
      }
      show({ status: 'idle', picture: null });
      onSuccess?.();
    }

    async function check(token: string, guest: string | null): Promise<void> {
      const query = `?token=${encodeURIComponent(token)}${guest ? `&guest_token=${encodeURIComponent(guest)}` : ''}`;
      const answer = await ask<QrStatus>(`/wechat/qr_status_mobile${query}`);
      if (answer.status === 'authenticated') await enter(answer);
      else if (answer.status !== 'pending' && !signingIn)
        stop(answer.status === 'expired' ? 'expired' : 'error');
    }

    async function start(): Promise<void> {
      const { session_token: token, qr_code_png: picture } = await ask<QrCode>('/wechat/qr_code');
      if (!token || !picture) throw new Error('Malformed QR response');
      const guest = await getGuestTokenToLink();
      if (shown !== mine) return;
      show({ status: 'waiting', picture });
      const options = {
        pollFn: () => check(token, guest),
        onError: (error: unknown) =>
          console.warn('WeChat QR poll failed:', (error as Error).message),
      };
      stopPolling = poll(
        POLL_MS,
        () => options,
        () => {},
      );
    }

    show({ status: 'loading', picture: null });
    start().catch((error) => {
      console.warn('[signIn] no WeChat QR code:', (error as Error).message);
      fail(error);
    });
  }

  return {
    store,
    begin,
    /** An answer that is on its way already still signs in. */
    close(): void {
      stopPolling();
      shown = {};
      store.replaceState({ status: 'idle', picture: null });
    },
  };
}
