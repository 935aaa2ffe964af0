import { setAuthErrorHandler, setTokenDoubtHandler } from '../client/authErrors';
import {
  getAuthToken,
  getUserData,
  holdAuthToken,
  LEFT,
  saveUserData,
  storedLeaver,
} from '../client/credentials';
import { withTimeout } from '../client/networkErrors';
import { tripApi } from '../client/tripApi';
import type { LocaleCode } from '../texts/locales';
import { getCurrentLocale } from '../texts/texts';
import { network } from '@/platform/network/network';
import type { SignInAnswer, User } from '@/records/user';

import { adoptPendingAnonymousTrips } from './adoption';
import { askUser } from './askUser';
import { confirmSession } from './confirmSession';
import { createGuestAccount, refreshGuestToken, settleGuestLink } from './guest';
import { chooseLocale, holdSession } from './heldSession';
import { noticesOf, signedInBy } from './sessionRules';
import { attempt, type EndingStep, inTime, type SessionState, type Unsent } from './sessionSteps';
import { systemLocale } from './systemLocale';
import { repeatable } from '../client/repeatable';

/** How long the start waits for the backend before it shows the stored session. */
const PATIENCE_MS = 2000;
/** How long a sign-out waits until the backend knows of it. */
const GOODBYE_MS = 5000;

const sayGoodbye = (authToken: string) =>
  tripApi.send('/api/mobile/auth/sign_out', { method: 'DELETE', authToken });

/** An account in another language takes this one, shown at once whatever the backend says. */
async function keepLocale(locale: LocaleCode, user: User, authToken: string): Promise<User> {
  if (user.preferred_language === locale) return user;
  const change = repeatable('POST', { locale, manual: 'true' });
  await attempt(
    'keeping the language',
    () => tripApi.send('/change_locale', { ...change, authToken }),
    GOODBYE_MS,
  );
  return { ...user, preferred_language: locale };
}

/** Who is signed in, and with which token. Plain operations: no screen needs to be open. */
export function createSession() {
  const held = holdSession();
  const { store, change, whileLoading, enter } = held;
  const backend = confirmSession(held);
  let started: Promise<void> | null = null;
  let restored: Promise<unknown> = Promise.resolve();
  let guestSignIn: Promise<void> | null = null;

  /** The app was closed while its traveller signed out: nothing of theirs is shown any more. */
  async function finishLeaving(): Promise<void> {
    const leaver = await storedLeaver.get();
    if (!leaver || leaver === LEFT) return;
    const [token, user] = await Promise.all([getAuthToken(), getUserData()]);
    holdAuthToken(null);
    await held.end('signedOut', user ?? { id: Number(leaver) });
    if (token) void attempt('telling the backend', () => sayGoodbye(token), GOODBYE_MS);
  }

  async function restore(): Promise<void> {
    const shown = change(async () => {
      await finishLeaving().catch((error) =>
        console.warn('[session] could not finish a sign-out:', error),
      );
      const [stored, user] = await Promise.all([getAuthToken(), getUserData()]);
      if (stored && user?.id) {
        await held.show({ token: stored, user });
        return stored;
      }
      holdAuthToken(null);
      chooseLocale(null);
      return null;
    });
    restored = shown.catch(() => undefined);
    const token = await shown;
    if (!token) return;
    // A slow network must not keep the traveller from the trips on the phone.
    const patience = network.state().online ? PATIENCE_MS : 0;
    await withTimeout(backend.verify(token), patience).catch(() => undefined);
  }

  async function signIn(token: string, user: User): Promise<void> {
    await whileLoading(() => change(() => enter({ token, user })));
    if (!user.anonymous) void adoptPendingAnonymousTrips();
  }

  async function findGuest(): Promise<void> {
    const leftIn = held.leftIn();
    const { token: before } = store.getState();
    const { token, user: known } =
      (await refreshGuestToken()) ?? (await createGuestAccount(leftIn ?? systemLocale()));
    const found = known ?? (await askUser(token));
    if (!found) throw new TypeError('Guest sign-in failed');
    const user = leftIn ? await keepLocale(leftIn, found, token) : found;
    await whileLoading(() =>
      change(async () => {
        // Somebody may have signed in meanwhile.
        if (store.getState().token === before) await enter({ token, user });
      }),
    );
    // Or a newcomer who planned a trip and goes on as a guest would not find it again.
    void adoptPendingAnonymousTrips({ quietly: true });
  }

  async function leave(): Promise<void> {
    const { token, user } = store.getState();
    if (user)
      for (const { send } of held.endingSteps)
        await attempt('sending what waits', () => send?.(user));
    if (user) await attempt('noting who leaves', () => storedLeaver.set(String(user.id)));
    if (token) await attempt('telling the backend', () => sayGoodbye(token), GOODBYE_MS);
    await held.end('signedOut');
  }

  function onChanged(listener: (now: SessionState, before: SessionState) => void): () => void {
    let before = store.getState();
    return store.subscribe((now) => {
      const was = before;
      before = now;
      if (now.user !== was.user || now.token !== was.token) listener(now, was);
    });
  }

  return {
    store,

    /** Restores the stored session and lets the backend confirm it. Rooms register before. */
    start(): Promise<void> {
      setAuthErrorHandler(backend.handleRefusal);
      setTokenDoubtHandler(backend.doubt);
      return (started ??= whileLoading(restore));
    },

    /**
     * By then it is known who uses the phone, and in which language. What is written down or chosen in
     * it at the start of the app waits for that.
     */
    restored: (): Promise<unknown> => restored,

    signIn,

    /** Takes the backend's answer to a provider's sign-in; fails with what it says. */
    async signInWith(answer: SignInAnswer): Promise<void> {
      const { token, user } = signedInBy(answer);
      // A new account has no language yet, and until it has one the backend writes in English.
      const known = user.preferred_language
        ? user
        : await keepLocale(getCurrentLocale(), user, token);
      await signIn(token, known);
      await settleGuestLink(answer.guest_link);
      noticesOf(answer).forEach(held.notify);
    },

    /** Returns to this phone's guest account, or makes one. */
    signInAsGuest: (): Promise<void> =>
      (guestSignIn ??= findGuest().finally(() => (guestSignIn = null))),

    signOut: (): Promise<void> => whileLoading(() => change(leave)),

    /**
     * What a sign-out would lose: what can be sent is sent first. Where it is awaited, it goes in its own
     * time, and what can't be read is a failure.
     */
    async unsent({ isAwaited = false } = {}): Promise<Unsent[]> {
      const { user } = store.getState();
      if (!user) return [];
      const found: Unsent[] = [];
      const steps = [...held.endingSteps].map((step) =>
        (isAwaited ? inTime : attempt)('looking for what waits', async () =>
          found.push(...((await step.unsent?.(user, !isAwaited)) ?? [])),
        ),
      );
      await Promise.all(steps);
      return found;
    },

    /** Reads the user again, quietly. */
    async refreshUser(): Promise<void> {
      const { token } = store.getState();
      if (token)
        await backend
          .loadUser(token)
          .catch((error) => console.warn('Error refreshing user:', error));
    },

    /** Shows a changed record of the present user at once. */
    async updateUser(user: User): Promise<void> {
      const { changing, user: shown } = held.present();
      if (changing || user.id !== shown?.id) return;
      backend.dropLoads();
      store.setState({ user });
      await saveUserData(user);
    },

    /**
     * Runs before a user is shown, at start and at sign-in. An account hears which guest used the phone
     * before: that one's trips move into it.
     */
    onEntering: held.entering.add,
    onEnding(step: EndingStep): () => void {
      held.endingSteps.add(step);
      return () => void held.endingSteps.delete(step);
    },
    /** What belongs to an account, or its saved trips, leaves the phone. */
    onLeaving: held.farewell.add,
    onNotice: held.notices.add,
    /** Called whenever the user or the token is another than before. */
    onChanged,
    /** Called when it is somebody else, or nobody any more. */
    onUserChanged: (listener: (user: User | null) => void): (() => void) =>
      onChanged(({ user }, before) => {
        if (user?.id !== before.user?.id) listener(user);
      }),
  };
}

export const session = createSession();
