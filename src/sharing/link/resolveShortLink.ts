import { apiFetchJSON } from '@/core/client/apiFetch';
import { getApiUrl } from '@/core/client/env';
import { fetchWithTimeout, isNetworkError } from '@/core/client/networkErrors';
import { apiPath } from '@/core/client/path';

interface Resolution {
  /** "departure", "destination", or the kind of a trip. */
  type?: string;
  /** Of a departure: its own code. */
  short_token?: string | null;
  share_token?: string | null;
}

/** The screen of what a short link stands for. */
function pathOf({ type = '', short_token, share_token }: Resolution, avatar?: string) {
  if (type === 'departure' && short_token) return apiPath`/departure/${short_token}`;
  if (!share_token) return null;
  if (type === 'destination') return apiPath`/destination/${share_token}`;
  return avatar ? filmPath(share_token, avatar) : apiPath`/public-trip/${share_token}?type=${type}`;
}

const filmPath = (token: string, avatar: string): string =>
  apiPath`/public-trip/${token}/social-share?avatar=${avatar}`;

/** Where the web site leads whoever opens the link in a browser. */
async function followed(code: string, avatar?: string): Promise<string | null> {
  const { url } = await fetchWithTimeout(getApiUrl(apiPath`/${code}`));
  const trip = /\/public_trips\/([^/?#]+)/.exec(url)?.[1];
  if (trip) return avatar ? filmPath(decodeURIComponent(trip), avatar) : `/public-trip/${trip}`;
  const place = /\/destinations\/([^/?#]+)\/with_public_trips/.exec(url)?.[1];
  return place ? `/destination/${place}` : null;
}

/**
 * The screen behind a short link, or null when nothing is. Fails when nobody answers. Only the link
 * of a film names the avatar that rides along.
 */
export async function resolveShortLink(code: string, avatar?: string): Promise<string | null> {
  if (!/^([a-zA-Z0-9]{6}|[a-zA-Z0-9]{8})$/.test(code)) return null;
  try {
    return pathOf(await apiFetchJSON<Resolution>(apiPath`/${code}.json`), avatar);
  } catch (error) {
    const path = await followed(code, avatar).catch(() => null);
    if (!path && isNetworkError(error)) throw error;
    return path;
  }
}
