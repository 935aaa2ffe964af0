import { Told } from '@/core/client/failure';
import { signInTexts } from './signInTexts';

const AUTHORIZE = 'https://oauth-login.cloud.huawei.com/oauth2/v3/authorize';

interface Request {
  clientId: string;
  redirect: string;
  state: string;
}

export function huaweiAddress({ clientId, redirect, state }: Request): string {
  const values = {
    response_type: 'code',
    client_id: clientId,
    redirect_uri: redirect,
    scope: 'openid profile email',
    state,
    access_type: 'offline',
  };
  const query = Object.entries(values).map(
    ([name, value]) => `${name}=${encodeURIComponent(value)}`,
  );
  return `${AUTHORIZE}?${query.join('&')}`;
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/** A "+" stays one: codes may hold it. */
export function parseQueryParams(address: string): Record<string, string> {
  const [, query = ''] = /^[^#?]*\?([^#]*)/.exec(address) ?? [];
  const pairs = query.split('&').map((part) => /^([^=]+)=?(.*)/.exec(part));
  return Object.fromEntries(
    pairs.flatMap((pair) => (pair ? [[decode(pair[1]), decode(pair[2])]] : [])),
  );
}

/** The code that Huawei sent back, or null when the traveller refused. */
export function readHuaweiAnswer(address: string, state: string): string | null {
  const { t } = signInTexts;
  const answer = parseQueryParams(address);
  if (answer.error === 'access_denied') return null;
  if (answer.error) throw new Told(answer.error_description || t('auth.authorization_denied'));
  // An answer to another request may have been slipped in by somebody else.
  if (answer.state !== state) throw new Told(t('auth.not_verified', { provider: 'Huawei' }));
  if (!answer.code) throw new Told(t('auth.no_code', { provider: 'Huawei' }));
  return answer.code;
}
