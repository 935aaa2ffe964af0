import {
  clearAuthData,
  clearStoredSession,
  holdAuthToken,
  storeSession,
} from '../client/credentials';
import type { LocaleCode } from '../texts/locales';
import { getCurrentLocale, setLocale } from '../texts/texts';
import { createStateStore } from '../tools/createStateStore';
import { series } from '../tools/series';
import type { User } from '@/records/user';

import { clearAIConsent } from './consent';
import { createFarewell } from './farewell';
import type { Present, SignedIn } from './sessionRules';
import {
  attempt,
  listeners,
  type Ending,
  type EndingStep,
  type SessionNotice,
  type SessionState,
} from './sessionSteps';
import { systemLocale } from './systemLocale';

/** Not for who is just looking round. */
const phoneOwner = () => import('./offlineDataOwner');
const guestOnPhone = async () =>
  (await phoneOwner()).phoneGuest().catch((error) => {
    console.warn('[session] could not read which guest was here:', error);
    return undefined;
  });
/** How long all that belongs to an account may take to go from the phone. */
const PHONE_MS = 30_000;

export const chooseLocale = (user: User | null): void =>
  setLocale(user?.preferred_language || systemLocale());

/** The state of the session, and how one takes the place of another. */
export function holdSession() {
  const store = createStateStore<SessionState>(
    { user: null, token: null, isLoading: true },
    { name: 'session' },
  );
  const entering = listeners<[next: User, guestBefore?: number]>();
  const notices = listeners<[SessionNotice]>();
  const endingSteps = new Set<EndingStep>();
  const farewell = createFarewell();
  const turn = series();
  let changing = false;
  let leftIn: LocaleCode | null = null;
  let loads = 0;

  /** Ends what the present user has under way. */
  async function close(
    reason: Ending['reason'],
    user: User | null = store.getState().user,
  ): Promise<void> {
    const steps = [...endingSteps].map((step) =>
      attempt('clearing the account', () => step.clear?.({ reason, user })),
    );
    await Promise.all([...steps, user && clearAIConsent(user.id)]);
  }

  async function show({ token, user }: SignedIn): Promise<void> {
    const { user: former } = store.getState();
    // What a guest has under way goes on in the account.
    if (former && !former.anonymous && former.id !== user.id) await close('replaced');
    const guest = user.anonymous ? undefined : await guestOnPhone();
    for (const step of entering.all)
      await attempt('preparing the account', () => step(user, guest));
    await attempt(
      'making the phone theirs',
      async () => (await phoneOwner()).claimOfflineData(user, farewell.clear),
      PHONE_MS,
    );
    // Together, so that no request of the former account's screens is sent with this token.
    holdAuthToken(token);
    farewell.forget();
    store.setState({ token, user });
    leftIn = null;
    chooseLocale(user);
  }

  return {
    store,
    entering,
    notices,
    endingSteps,
    farewell,
    present: (): Present => ({ ...store.getState(), changing }),
    show,
    /** In which language the last account was left: who goes on as a guest keeps it. */
    leftIn: () => leftIn,

    /**
     * Changes of who is signed in run one after another. What only concerns the present user is
     * dropped while one runs.
     */
    change: <T>(run: () => Promise<T>): Promise<T> =>
      turn(async () => {
        changing = true;
        try {
          return await run();
        } finally {
          changing = false;
        }
      }),

    async whileLoading<T>(run: () => Promise<T>): Promise<T> {
      loads++;
      if (!store.getState().isLoading) store.setState({ isLoading: true });
      try {
        return await run();
      } finally {
        if (--loads === 0) store.setState({ isLoading: false });
      }
    },

    notify: (notice: SessionNotice): void =>
      notices.all.forEach((listener) => void attempt('a notice', () => listener(notice))),

    /** Stores first, so that a failure leaves the former session whole. */
    async enter(next: SignedIn): Promise<void> {
      await storeSession(next, store.getState());
      await show(next);
    },

    /** `user`: who leaves, where nobody is shown yet. */
    async end(reason: Ending['reason'], user?: User): Promise<void> {
      if (!user) leftIn = getCurrentLocale();
      await close(reason, user);
      if (reason === 'signedOut') {
        await clearStoredSession();
        await attempt(
          'clearing the phone',
          async () => (await phoneOwner()).releaseOfflineData(farewell.clear),
          PHONE_MS,
        );
      }
      const forgotten = clearAuthData();
      farewell.forget();
      store.setState({ token: null, user: null });
      await forgotten;
    },
  };
}

export type HeldSession = ReturnType<typeof holdSession>;
