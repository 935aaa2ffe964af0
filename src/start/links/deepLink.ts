import { ENV } from '@/core/client/env';
import { hasScreen, isRoutable } from '@/core/ui/hasScreen';

/** A screen that a link names, with the values for the bracketed parts of its route. */
export interface DeepLinkTarget {
  screen: string;
  /** As they stood in the link, percent-escapes included. */
  params: Record<string, string>;
  query?: Record<string, string>;
}

const APP_SCHEMES = ['mobile:', 'exp+velmora:'];
/** Of links for developers, which a page of theirs follows. */
const DEV_HOSTS = ['goto', 'dev-picture', 'dev-pin-here', 'dev-open-pin'];
/** What a screen takes from behind the question mark. */
const QUERIES: Record<string, string[]> = {
  'day/[dayId]': ['tripId', 'tripType', 'userId', 'shareToken'],
  'group-translate/join': ['d'],
  'public-trip/[shareToken]/social-share': ['avatar'],
  // Only the link of a film says who rides along.
  'short-url/[shortToken]': ['avatar'],
};

/** A code of six or eight signs. */
export const SHORT_LINK =
  /^\/(?<shortToken>[a-zA-Z0-9]{6}(?:[a-zA-Z0-9]{2})?)(?:\/social_share)?\/?$/;

/** First match wins. The named part of each pattern becomes the route's parameter. */
const RULES: [path: RegExp, screen: string][] = [
  [/^\/trips\/(?<shareToken>[^/]+)\/public\/?$/, 'public-trip/[shareToken]'],
  [/^\/track\/(?<token>[^/]+)\/?$/, 'track/[token]'],
  [/^\/departures\/(?<shortToken>[a-zA-Z0-9]{6})\/?$/, 'departure/[shortToken]'],
  [/^\/watch\/(?<token>[^/]+)\/?$/, 'watch/[token]'],
  [
    /^\/public_trips\/(?<shareToken>[^/]+)\/social_share\/?$/,
    'public-trip/[shareToken]/social-share',
  ],
  [/^\/public_trips\/(?<shareToken>[^/]+)\/?$/, 'public-trip/[shareToken]'],
  [/^\/share\/(?<shareToken>[^/]+)\/?$/, 'public-trip/[shareToken]'],
  [/^\/trips?\/(?<id>\d+)\/?$/, 'trip/[id]'],
  [/^\/users\/\d+\/user_trip_preferences\/(?<id>\d+)(\/[a-z_]+)?\/?$/, 'user-trip/[id]'],
  [/^\/(day|day_itineraries)\/(?<dayId>\d+)\/?$/, 'day/[dayId]'],
  [/^\/group-translate\/join\/?$/, 'group-translate/join'],
  [SHORT_LINK, 'short-url/[shortToken]'],
];

export function parseDeepLink(link: string): DeepLinkTarget | null {
  let url: URL;
  try {
    url = new URL(link);
  } catch (error) {
    console.error('[DeepLink] Error parsing URL:', error);
    return null;
  }
  const isApps = APP_SCHEMES.includes(url.protocol);
  if (ENV.IS_DEVELOPMENT && isApps && DEV_HOSTS.includes(url.host))
    return { screen: 'dev/link', params: {}, query: { link } };
  const path = isApps && url.host ? `/${url.host}${url.pathname}` : url.pathname;
  if (/^\/auth(\/|$)/.test(path)) return null;
  for (const [pattern, screen] of RULES) {
    const found = pattern.exec(path);
    // "/search" is as long as the token of a short link.
    if (!found || (pattern === SHORT_LINK && hasScreen(path))) continue;
    const target: DeepLinkTarget = { screen, params: { ...found.groups } };
    const query = queryOf(screen, url.searchParams);
    return Object.keys(query).length ? { ...target, query } : target;
  }
  return null;
}

export const queryOf = (screen: string, search: URLSearchParams): Record<string, string> =>
  Object.fromEntries(
    (QUERIES[screen] ?? []).flatMap((name) => {
      const value = search.get(name);
      return value ? [[name, value]] : [];
    }),
  );

/** Leads to the screen that says there is none. */
const NOWHERE = '/nowhere';

export const safePath = (path: string): string => (isRoutable(path) ? path : NOWHERE);

export function getRouterPath({ screen, params, query }: DeepLinkTarget): string {
  const path = Object.entries(params).reduce(
    // A function, since a text would give "$&" in a token a meaning.
    (route, [name, value]) => route.replace(`[${name}]`, () => value),
    `/${screen}`,
  );
  const search = new URLSearchParams(query).toString();
  return safePath(search ? `${path}?${search}` : path);
}
