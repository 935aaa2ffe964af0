import { Told } from '../client/failure';
import { asRecord } from '../client/apiError';
import type { AuthErrorReport } from '../client/authErrors';
import type { SignInAnswer, User } from '@/records/user';

import type { GuestSignIn } from './guest';
import type { SessionNotice, SessionState } from './sessionSteps';

/** Who is signed in, and whether somebody else is just taking their place. */
export type Present = Pick<SessionState, 'token' | 'user'> & { changing: boolean };

/** A token with its user. */
export interface SignedIn {
  token: string;
  user: User;
}

/** News of a former session, or of one that is about to end, changes nothing. */
export const isAbout = (token: string | null, present: Present): boolean =>
  !present.changing && token === present.token;

/** What a refused call asks for. */
export function afterRefusal(
  { status, data, token }: Pick<AuthErrorReport, 'status' | 'data' | 'token'>,
  present: Present,
): 'nothing' | 'account' | 'freshToken' {
  if (!isAbout(token, present)) return 'nothing';
  if (status !== 401 && asRecord(data).requires_account) return 'account';
  return token ? 'freshToken' : 'nothing';
}

/** A fresh token for this phone's guest account; null when there is no such account. */
export type Renewal = GuestSignIn | null | 'failed';

/**
 * Who is signed in once the backend has taken a token no more; `next` is null for nobody. `tell`:
 * the traveller finds something else than before, and is told why.
 */
export function afterRenewal(
  refused: string,
  renewal: Renewal,
  { token, user }: Pick<Present, 'token' | 'user'>,
): 'asBefore' | { next: SignedIn | null; tell: boolean } {
  if (token !== refused) return 'asBefore';
  const wasGuest = !!user?.anonymous;
  // The guest account is still there: the next call tries again.
  if (renewal === 'failed' && wasGuest) return 'asBefore';
  const guest = renewal === 'failed' ? null : renewal;
  // An account's user must never be shown with the guest's token.
  const next = guest?.user ?? (wasGuest ? user : null);
  if (!guest || !next) return { next: null, tell: true };
  return { next: { token: guest.token, user: next }, tell: !wasGuest };
}

/** Who signs in with a provider's answer. Fails with what the backend says. */
export function signedInBy({ success, token, user, error }: SignInAnswer): SignedIn {
  if (!success || !token || !user) throw new Told(error ?? '');
  return { token, user };
}

/** What to tell who has just signed in: that the account is being deleted, and about their guest's trips. */
export function noticesOf({ guest_link: link, user }: SignInAnswer): SessionNotice[] {
  const notices: SessionNotice[] = user?.pending_deletion ? [{ kind: 'deletionPending' }] : [];
  if (link?.outcome === 'merge_blocked' && link.message)
    notices.push({ kind: 'guestTripsWaiting', message: link.message });
  return notices;
}
