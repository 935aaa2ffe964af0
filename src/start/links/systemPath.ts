import { hasScreen } from '@/core/ui/hasScreen';
import { build } from '@/platform/app/build';

import { FIRST_TAB } from '../firstTab';
import { getRouterPath, parseDeepLink, queryOf, safePath, SHORT_LINK } from './deepLink';

const SCHEME_AND_HOST = /^([a-z][a-z0-9+.-]*):\/\/([^/?#]*)/i;

const REWRITES: [path: RegExp, screen: string, param: string][] = [
  [/^\/departures\/([a-zA-Z0-9]{6})\/?$/, 'departure/[shortToken]', 'shortToken'],
  [
    /^\/public_trips\/([^/]+)\/social_share\/?$/,
    'public-trip/[shareToken]/social-share',
    'shareToken',
  ],
  [/^\/public_trips\/([^/]+)\/?$/, 'public-trip/[shareToken]', 'shareToken'],
  [/^\/trips\/([^/]+)\/public\/?$/, 'public-trip/[shareToken]', 'shareToken'],
  [/^\/share\/([^/]+)\/?$/, 'public-trip/[shareToken]', 'shareToken'],
  [/^\/users\/\d+\/user_trip_preferences\/(\d+)(?:\/[a-z_]+)?\/?$/, 'user-trip/[id]', 'id'],
  [SHORT_LINK, 'short-url/[shortToken]', 'shortToken'],
];

/** Whether a launch names the app itself and no screen of it. */
export function isRootLaunchPath(path: string): boolean {
  const start = SCHEME_AND_HOST.exec(path);
  const host = start && !/^https?$/i.test(start[1]) ? start[2] : '';
  if (host === 'expo-development-client') return isRootLaunchedByDevelopmentClient(path);
  const rest = path.slice(start?.[0].length ?? 0).split(/[?#]/)[0];
  return host === '' && (rest === '' || rest === '/');
}

/** The development client carries the real link in its own. */
function isRootLaunchedByDevelopmentClient(path: string): boolean {
  const inner = /[?&]url=([^&#]*)/.exec(path)?.[1];
  if (!inner) return true;
  try {
    return isRootLaunchPath(decodeURIComponent(inner));
  } catch {
    return false;
  }
}

/** Whether a provider's sign-in page sends its answer, which the sign-in itself waits for. */
const isSignInAnswer = (path: string) =>
  path.startsWith(build.value('huaweiRedirectUri') ?? 'mobile://huawei-auth');

/** Whether a bank sends the traveller back to a payment. Its sheet lies over the checkout already. */
const isBackFromBank = (path: string) =>
  /^mobile:\/\/checkout\//.test(path) && !/[?&]offerId=./.test(path);

/**
 * Called by the router for every path that the system hands to the app, before it is opened. A phone
 * hands over whole addresses. An empty answer opens nothing.
 */
export function redirectSystemPath({ path, initial }: { path: string; initial: boolean }): string {
  if (initial && isRootLaunchPath(path)) return FIRST_TAB;
  if (isSignInAnswer(path) || isBackFromBank(path)) return initial ? FIRST_TAB : '';
  const target = SCHEME_AND_HOST.test(path) ? parseDeepLink(path) : null;
  // Later links are followed by `followLinks`, which knows what is shown.
  if (target) return initial ? getRouterPath(target) : '';
  const [route, search] = path.split('?');
  for (const [pattern, screen, param] of REWRITES) {
    const value = pattern.exec(route)?.[1];
    if (value && !hasScreen(route))
      return getRouterPath({
        screen,
        params: { [param]: value },
        query: queryOf(screen, new URLSearchParams(search)),
      });
  }
  return safePath(path);
}
