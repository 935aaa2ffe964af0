import type { AuthErrorReport } from '../client/authErrors';
import { saveUserData } from '../client/credentials';
import { failureOf } from '../client/failure';
import { latest } from '../tools/latest';

import { adoptPendingAnonymousTrips } from './adoption';
import { askUser } from './askUser';
import { chooseLocale, type HeldSession } from './heldSession';
import { createRefusedToken } from './refusedToken';
import { afterRefusal, isAbout } from './sessionRules';

/** Keeps the session true to the backend: its user's record, and whether the token is still good. */
export function confirmSession(held: HeldSession) {
  const { store, present } = held;
  const tokenRefused = createRefusedToken(held);
  const userLoads = latest();
  let doubted: Promise<void> | null = null;

  async function loadUser(token: string): Promise<void> {
    const isCurrent = userLoads.begin();
    const user = await askUser(token);
    if (!user || !isCurrent() || !isAbout(token, present())) return;
    store.setState({ user });
    chooseLocale(user);
    await saveUserData(user);
  }

  async function verify(token: string, tell = false): Promise<void> {
    try {
      await loadUser(token);
      // Trips that could not be taken over at the sign-in are kept for some days only.
      const { user } = store.getState();
      if (user && !user.anonymous) void adoptPendingAnonymousTrips();
    } catch (error) {
      if (failureOf(error).status === 401) await tokenRefused(token, tell);
      else console.warn('[session] could not verify the session, keeping it:', error);
    }
  }

  return {
    loadUser,
    /** What is on its way is older than what is known now. */
    dropLoads: userLoads.cancel,
    verify,

    doubt(token: string): void {
      if (isAbout(token, present()))
        doubted ??= verify(token, true).finally(() => (doubted = null));
    },

    handleRefusal(report: AuthErrorReport): void {
      const needed = afterRefusal(report, present());
      if (needed === 'account')
        held.notify({ kind: 'accountRequired', pressedAt: report.pressedAt });
      if (needed === 'freshToken') void tokenRefused(report.token!, true);
    },
  };
}
