import { failureOf } from '../client/failure';
import { tripApi } from '../client/tripApi';
import { storedSecret } from '../tools/storedSecret';
import type { GuestCredential, GuestLink, User } from '@/records/user';

import { getAuthToken, getUserData } from '../client/credentials';
import { repeatable } from '../client/repeatable';

const storedId = storedSecret('guest_id');
const storedKey = storedSecret('guest_secret');

export interface GuestSignIn {
  token: string;
  user?: User;
}

type GuestAnswer = Partial<GuestCredential & GuestSignIn> & { success?: boolean };

const failed = () => new TypeError('Guest sign-in failed');

async function readCredential(): Promise<GuestCredential | null> {
  const [guest_id, guest_secret] = await Promise.all([storedId.get(), storedKey.get()]);
  return guest_id && guest_secret ? { guest_id, guest_secret } : null;
}

export async function clearGuestCredential(): Promise<void> {
  await Promise.all([storedId.remove(), storedKey.remove()]).catch((error) =>
    console.warn('[guestAuth] could not clear guest credential:', error),
  );
}

const post = (path: string, body: object) =>
  tripApi.request<GuestAnswer | null>(path, {
    ...repeatable('POST', body),
    authToken: null,
    timeoutMs: 20_000,
  });

/**
 * The new account's credential replaces the stored one. An account whose answer was lost stays empty,
 * and nobody knows of it.
 */
export async function createGuestAccount(
  locale?: string,
  preferred_currency?: string,
): Promise<GuestSignIn> {
  const answer = await post('/api/mobile/auth/guest', { locale, preferred_currency });
  const { success, token, guest_id, guest_secret, user } = answer ?? {};
  if (success !== true || !token || !guest_id || !guest_secret) throw failed();
  await Promise.all([storedId.set(guest_id), storedKey.set(guest_secret)]);
  return { token, user };
}

/**
 * A fresh token for the guest account of this phone. Null when there is none to return to. Fails
 * when that is not known: a new account would overwrite the only key to the old one's trips.
 */
export async function refreshGuestToken(): Promise<GuestSignIn | null> {
  const credential = await readCredential();
  if (!credential) return null;
  try {
    const answer = await post('/api/mobile/auth/guest/token', credential);
    if (answer?.success === false) return null;
    if (!answer?.success || !answer.token) throw failed();
    return { token: answer.token, user: answer.user };
  } catch (error) {
    const { kind, status } = failureOf(error);
    if (status === 401) await clearGuestCredential();
    else if (kind !== 'refused' || status === 429) throw error;
    return null;
  }
}

/**
 * What a provider's sign-in sends along, so that the guest's trips move into the account. The token
 * that is known may have run out over an outage, and they would stay behind.
 */
export async function getGuestTokenToLink(): Promise<string | null> {
  const [known, user] = await Promise.all([getAuthToken(), getUserData()]);
  if (!user?.anonymous) return null;
  const fresh = await refreshGuestToken().catch(() => null);
  return fresh?.token ?? known;
}

export async function settleGuestLink(link: GuestLink | null | undefined): Promise<void> {
  if (link?.guest_consumed) await clearGuestCredential();
}
