import {
  setAuthErrorHandler,
  setTokenDoubtHandler,
  type AuthErrorReport,
} from '../client/authErrors';
import { asRecord } from '../client/apiError';
import { withTimeout } from '../client/networkErrors';
import { tripApi } from '../client/tripApi';
import type { LocaleCode } from '../texts/locales';
import { setLocale } from '../texts/texts';
import { createStateStore } from '../tools/createStateStore';
import { latest } from '../tools/latest';
import { series } from '../tools/series';
import { clearAccountValues } from '../tools/stored';
import type { SignInAnswer, User } from '@/records/user';

import { adoptPendingAnonymousTrip } from './adoption';
import { askUser } from './askUser';
import { clearAIConsent } from './consent';
import {
  clearAuthData,
  getAuthToken,
  getUserData,
  holdAuthToken,
  saveUserData,
  storeSession,
} from '../client/credentials';
import { createGuestAccount, refreshGuestToken, settleGuestLink } from './guest';
import { createRefusedToken } from './refusedToken';
import {
  attempt,
  listeners,
  type Ending,
  type EndingStep,
  type SessionNotice,
  type SessionState,
} from './sessionSteps';
import { systemLocale } from './systemLocale';

/** How long the start waits for the backend before it shows the stored session. */
const PATIENCE_MS = 2000;
/** How long a sign-out waits until the backend knows of it. */
const GOODBYE_MS = 5000;

/** Who is signed in, and with which token. Plain operations: no screen needs to be open. */
export function createSession() {
  const store = createStateStore<SessionState>(
    { user: null, token: null, isLoading: true },
    { name: 'session' },
  );
  const entering = listeners<[User]>();
  const notices = listeners<[SessionNotice]>();
  const endingSteps = new Set<EndingStep>();

  // Changes of who is signed in run one after another. What only concerns the present user is
  // dropped while one runs.
  const turn = series();
  let changing = false;
  const change = <T>(run: () => Promise<T>): Promise<T> =>
    turn(async () => {
      changing = true;
      try {
        return await run();
      } finally {
        changing = false;
      }
    });

  let loads = 0;
  async function whileLoading<T>(run: () => Promise<T>): Promise<T> {
    loads++;
    if (!store.getState().isLoading) store.setState({ isLoading: true });
    try {
      return await run();
    } finally {
      if (--loads === 0) store.setState({ isLoading: false });
    }
  }

  const notify = (notice: SessionNotice) =>
    notices.all.forEach((listener) => void attempt('a notice', () => listener(notice)));

  const chooseLocale = (user: User | null) =>
    // A language without texts shows English.
    setLocale((user?.preferred_language || systemLocale()) as LocaleCode);

  async function show(token: string, user: User): Promise<void> {
    for (const step of entering.all) await attempt('preparing the account', () => step(user));
    // Together, so that no request of the former account's screens is sent with this token.
    holdAuthToken(token);
    store.setState({ token, user });
    chooseLocale(user);
  }

  /** Stores first, so that a failure leaves the former session whole. */
  async function enter(token: string, user: User): Promise<void> {
    await storeSession({ token, user }, store.getState());
    await show(token, user);
  }

  async function end(reason: Ending['reason']): Promise<void> {
    const { user } = store.getState();
    const steps = [...endingSteps].map((step) =>
      attempt('clearing the account', () => step.clear?.({ reason, user })),
    );
    await Promise.all([...steps, user && clearAIConsent(user.id)]);
    if (reason === 'signedOut') await attempt('clearing stored values', clearAccountValues);
    const forgotten = clearAuthData();
    store.setState({ token: null, user: null });
    await forgotten;
  }

  const userLoads = latest();

  async function loadUser(token: string): Promise<void> {
    const isCurrent = userLoads.begin();
    const user = await askUser(token);
    if (!user || changing || !isCurrent() || token !== store.getState().token) return;
    store.setState({ user });
    chooseLocale(user);
    await saveUserData(user);
  }

  const tokenRefused = createRefusedToken({ store, change, enter, end, notify });

  function handleAuthError({ status, data, token }: AuthErrorReport): void {
    if (changing || token !== store.getState().token) return;
    if (status === 403 && asRecord(data).requires_account) notify({ kind: 'accountRequired' });
    else if (token) void tokenRefused(token, true);
  }

  async function verify(token: string, tell = false): Promise<void> {
    try {
      await loadUser(token);
      // A trip that could not be taken over at the sign-in is kept for some days only.
      const { user } = store.getState();
      if (user && !user.anonymous) void adoptPendingAnonymousTrip();
    } catch (error) {
      if ((error as { status?: number }).status === 401) await tokenRefused(token, tell);
      else console.warn('[session] could not verify the session, keeping it:', error);
    }
  }

  let doubted: Promise<void> | null = null;

  function doubt(token: string): void {
    if (!changing && token === store.getState().token)
      doubted ??= verify(token, true).finally(() => (doubted = null));
  }

  async function restore(): Promise<void> {
    const token = await change(async () => {
      const [stored, user] = await Promise.all([getAuthToken(), getUserData()]);
      if (stored && user?.id) {
        await show(stored, user);
        return stored;
      }
      holdAuthToken(null);
      chooseLocale(null);
      return null;
    });
    if (!token) return;
    // A slow network must not keep the traveller from the trips on the phone.
    await withTimeout(verify(token), PATIENCE_MS).catch(() => undefined);
  }

  let started: Promise<void> | null = null;
  let guestSignIn: Promise<void> | null = null;

  async function signIn(token: string, user: User): Promise<void> {
    await whileLoading(() => change(() => enter(token, user)));
    if (!user.anonymous) void adoptPendingAnonymousTrip();
  }

  async function findGuest(): Promise<void> {
    const { token: before } = store.getState();
    const guest = (await refreshGuestToken()) ?? (await createGuestAccount(systemLocale()));
    const user = guest.user ?? (await askUser(guest.token));
    if (!user) throw new Error('Guest sign-in failed');
    await whileLoading(() =>
      change(async () => {
        // Somebody may have signed in meanwhile.
        if (store.getState().token === before) await enter(guest.token, user);
      }),
    );
    // Or a newcomer who planned a trip and goes on as a guest would not find it again.
    void adoptPendingAnonymousTrip({ quietly: true });
  }

  return {
    store,

    /** Restores the stored session and lets the backend confirm it. Rooms register before. */
    start(): Promise<void> {
      setAuthErrorHandler(handleAuthError);
      setTokenDoubtHandler(doubt);
      return (started ??= whileLoading(restore));
    },

    signIn,

    /** Takes the backend's answer to a provider's sign-in; fails with what it says. */
    async signInWith({ success, token, user, error, guest_link }: SignInAnswer): Promise<void> {
      if (!success || !token || !user) throw new Error(error || 'Authentication failed');
      await signIn(token, user);
      await settleGuestLink(guest_link);
      if (guest_link?.outcome === 'merge_blocked' && guest_link.message)
        notify({ kind: 'guestTripsWaiting', message: guest_link.message });
    },

    /** Returns to this phone's guest account, or makes one. */
    signInAsGuest: (): Promise<void> =>
      (guestSignIn ??= findGuest().finally(() => (guestSignIn = null))),

    signOut: (): Promise<void> =>
      whileLoading(() =>
        change(async () => {
          const { token, user } = store.getState();
          if (user)
            for (const { send } of endingSteps)
              await attempt('sending what waits', () => send?.(user));
          if (token)
            await attempt(
              'telling the backend',
              () =>
                tripApi.request('/api/mobile/auth/sign_out', {
                  method: 'DELETE',
                  authToken: token,
                }),
              GOODBYE_MS,
            );
          await end('signedOut');
        }),
      ),

    /** Reads the user again, quietly. */
    async refreshUser(): Promise<void> {
      const { token } = store.getState();
      if (token)
        await loadUser(token).catch((error) => console.warn('Error refreshing user:', error));
    },

    /** Shows a changed record of the present user at once. */
    async updateUser(user: User): Promise<void> {
      if (changing || user.id !== store.getState().user?.id) return;
      userLoads.cancel();
      store.setState({ user });
      await saveUserData(user);
    },

    /** Runs before a user is shown, at start and at sign-in. */
    onEntering: entering.add,
    onEnding(step: EndingStep): () => void {
      endingSteps.add(step);
      return () => void endingSteps.delete(step);
    },
    onNotice: notices.add,
    /** Called whenever the user or the token is another than before. */
    onChanged(listener: (now: SessionState, before: SessionState) => void): () => void {
      let before = store.getState();
      return store.subscribe((now) => {
        const was = before;
        before = now;
        if (now.user !== was.user || now.token !== was.token) listener(now, was);
      });
    },
  };
}

export const session = createSession();
