import { getApiUrl } from '@/core/client/env';
import { Told } from '@/core/client/failure';
import { fetchWithTimeout, isNetworkError, readJSON } from '@/core/client/networkErrors';
import { repeatable } from '@/core/client/repeatable';
import { getGuestTokenToLink } from '@/core/session/guest';
import { session } from '@/core/session/session';
import { authorize } from '@/platform/signIn/authorize';
import { build } from '@/platform/app/build';
import { providerApps } from '@/platform/signIn/signIn';
import type { ProviderAnswer } from '@/platform/signIn/signIn.types';
import { randomUUID } from '@/platform/storage/uuid';
import type { SignInAnswer } from '@/records/user';

import { huaweiAddress, readHuaweiAnswer } from './huaweiAuthorization';
import { signInTexts } from './signInTexts';

const { t } = signInTexts;

/** What the backend wants to see of a provider's sign-in. */
type Proof = Record<string, string>;

const STOPPED = {
  denied: 'auth.authorization_denied',
  inProgress: 'auth.in_progress',
  noPlayServices: 'auth.no_play_services',
} as const;

/** Null when the traveller thought better of it. */
function settled(answer: ProviderAnswer) {
  if (!('stopped' in answer)) return answer;
  if (answer.stopped === 'cancelled') return null;
  throw new Told(t(STOPPED[answer.stopped]));
}

const ask = {
  async google(): Promise<Proof | null> {
    const answer = settled(await providerApps.askGoogle(build.value('googleWebClientId')));
    if (!answer) return null;
    if (!answer.proof) throw new Told(t('auth.no_id_token'));
    return { id_token: answer.proof };
  },

  async huawei(): Promise<Proof | null> {
    const clientId = build.value('huaweiOauthClientId') ?? '';
    const redirect = build.value('huaweiRedirectUri') ?? 'mobile://huawei-auth';
    const state = randomUUID();
    const back = await authorize(huaweiAddress({ clientId, redirect, state }), redirect);
    const code = back && readHuaweiAnswer(back, state);
    return code ? { code, redirect_uri: redirect } : null;
  },

  async wechat(): Promise<Proof | null> {
    const state = `velmora_${randomUUID()}`;
    const answer = settled(await providerApps.askWeChat(state));
    if (!answer) return null;
    if (answer.state !== state) throw new Told(t('auth.not_verified', { provider: 'WeChat' }));
    if (!answer.proof) throw new Told(t('auth.no_code', { provider: 'WeChat' }));
    return { code: answer.proof };
  },
};

export type Provider = keyof typeof ask;

/** The backend says in its answer why it refuses, whatever the status is. */
async function exchange(provider: Provider, proof: Proof): Promise<SignInAnswer> {
  const guest_token = await getGuestTokenToLink();
  const response = await fetchWithTimeout(getApiUrl(`/users/auth/${provider}_mobile/callback`), {
    ...repeatable('POST', { ...proof, ...(guest_token && { guest_token }) }),
    headers: { 'Content-Type': 'application/json' },
  });
  return readJSON<SignInAnswer>(response).catch((error: unknown) => {
    if (isNetworkError(error)) throw error;
    return {};
  });
}

/** Signs in with an account elsewhere. Answers false when the traveller cancels. */
export async function signInWithProvider(provider: Provider): Promise<boolean> {
  const proof = await ask[provider]();
  if (!proof) return false;
  const answer = await exchange(provider, proof);
  await session.signInWith({ ...answer, error: answer.error || t('auth.authentication_failed') });
  return true;
}
