import type { IconName } from '@/core/ui/iconPaths';

import { isSocialSharePath } from './links/navigationGuard';

interface Tab {
  route: '/plan' | '/audio' | '/' | '/my-trips';
  icon: IconName;
  title: 'tabs.plan' | 'tabs.voice' | 'tabs.explore' | 'tabs.my_trips';
  /** The tab stands for these paths and what lies under them. */
  paths: string[];
}

/** From the start edge. */
export const TABS: readonly Tab[] = [
  { route: '/plan', icon: 'plane', title: 'tabs.plan', paths: ['/plan'] },
  {
    route: '/audio',
    icon: 'mic',
    title: 'tabs.voice',
    paths: ['/audio', '/search', '/translation-history', '/voice-choice'],
  },
  { route: '/', icon: 'compass', title: 'tabs.explore', paths: ['/destination', '/public-trip'] },
  {
    route: '/my-trips',
    icon: 'list',
    title: 'tabs.my_trips',
    paths: ['/my-trips', '/user-trip', '/trip', '/day'],
  },
];

/** Screens that fill the window. */
const WITHOUT_TABS = [
  '/share-import',
  '/navigation',
  '/film',
  '/live-translate',
  '/picture-translate',
  '/group-translate',
  // A conversation, with its field at the foot.
  '/agency-messages/',
];

/** In two panes, a poster takes all the height that there is. */
const POSTERS = /^\/user-trip\/[^/]+\/generate-summary/;

export const showsTabs = (path: string, isSplit: boolean): boolean =>
  !isSocialSharePath(path) &&
  !WITHOUT_TABS.some((start) => path.startsWith(start)) &&
  !(isSplit && POSTERS.test(path));

/** The days of a trip that somebody shares stand where the trip does. */
const placeOf = (path: string, tripType?: unknown): string =>
  path.startsWith('/day/') && tripType === 'public_trip' ? '/public-trip' : path;

/** A screen as the router holds it. */
export interface HeldScreen {
  name: string;
  params?: { tripType?: unknown };
  state?: HeldScreens;
}
interface HeldScreens {
  index?: number;
  routes: readonly HeldScreen[];
}

/** What a search has found can be opened from everywhere. */
export const isFound = (path: string): boolean => path.startsWith('/search/');

/** The tab from which the screen in front was opened, below all that a search has found. */
export function tabBehind(held: HeldScreens | undefined): Tab | undefined {
  const [root] = held?.routes ?? [];
  if (root?.name === '__root') return tabBehind(root.state);
  for (const { name, params, state } of [...(held?.routes ?? [])].reverse()) {
    const tab = state?.routes[state.index ?? 0].name ?? 'none';
    const path = name === '(tabs)' ? `/${tab === 'index' ? '' : tab}` : `/${name}`;
    const found = isFound(path) ? undefined : tabOf(path, params?.tripType);
    if (found) return found;
  }
}

export function tabOf(path: string, tripType?: unknown): Tab | undefined {
  const place = placeOf(path, tripType);
  return TABS.find(
    ({ route, paths }) => place === route || paths.some((start) => place.startsWith(start)),
  );
}
