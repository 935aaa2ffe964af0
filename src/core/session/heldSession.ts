import { clearAuthData, holdAuthToken, storeSession } from '../client/credentials';
import { setLocale } from '../texts/texts';
import { createStateStore } from '../tools/createStateStore';
import { series } from '../tools/series';
import { clearAccountValues } from '../tools/stored';
import type { User } from '@/records/user';

import { clearAIConsent } from './consent';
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

export const chooseLocale = (user: User | null): void =>
  setLocale(user?.preferred_language || systemLocale());

/** The state of the session, and how one takes the place of another. */
export function holdSession() {
  const store = createStateStore<SessionState>(
    { user: null, token: null, isLoading: true },
    { name: 'session' },
  );
  const entering = listeners<[User]>();
  const notices = listeners<[SessionNotice]>();
  const endingSteps = new Set<EndingStep>();
  const turn = series();
  let changing = false;
  let loads = 0;

  async function show({ token, user }: SignedIn): Promise<void> {
    for (const step of entering.all) await attempt('preparing the account', () => step(user));
    // Together, so that no request of the former account's screens is sent with this token.
    holdAuthToken(token);
    store.setState({ token, user });
    chooseLocale(user);
  }

  return {
    store,
    entering,
    notices,
    endingSteps,
    present: (): Present => ({ ...store.getState(), changing }),
    show,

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

    async end(reason: Ending['reason']): Promise<void> {
      const { user } = store.getState();
      const steps = [...endingSteps].map((step) =>
        attempt('clearing the account', () => step.clear?.({ reason, user })),
      );
      await Promise.all([...steps, user && clearAIConsent(user.id)]);
      if (reason === 'signedOut') await attempt('clearing stored values', clearAccountValues);
      const forgotten = clearAuthData();
      store.setState({ token: null, user: null });
      await forgotten;
    },
  };
}

export type HeldSession = ReturnType<typeof holdSession>;
