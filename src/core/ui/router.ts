import { type Href, router as plain } from 'expo-router';

import { shownPath } from './shownPath';

/** The screens of app/(tabs). */
export const TAB_PATHS: readonly string[] = [
  '/',
  '/audio',
  '/my-trips',
  '/plan',
  '/profile',
  '/search',
];

function isTab(target: Href): boolean {
  const path = typeof target === 'string' ? target : target.pathname;
  return TAB_PATHS.includes(path.split(/[?#]/)[0].replace('/(tabs)', '') || '/');
}

/** Where the app was sent while no screen stands. Null while one does. */
let held: (() => void)[] | null = null;

/** Until there is a screen the router forgets where it is sent, as by the notice that starts the app. */
export const holdRoutes = (): void => void (held ??= []);

export function openHeldRoutes(): void {
  const routes = held ?? [];
  held = null;
  routes.forEach((open) => open());
}

/** A tab is there once: what lies over the tabs closes, instead of a second set of them opening. */
const go = (way: 'push' | 'navigate' | 'replace') => (target: Href) => {
  if (held) return void held.push(() => go(way)(target));
  // From tab to tab nothing closes, also where a page that a link opened lies below them.
  const closes = isTab(target) && !isTab(shownPath()) && plain.canDismiss();
  plain[closes ? 'dismissTo' : way](target);
};

/** The way to every screen, from wherever one is. */
export const router = {
  ...plain,
  push: go('push'),
  navigate: go('navigate'),
  replace: go('replace'),
  /** To the screen before, or to another one when a link opened this. */
  backOr: (other: Href): void => (router.canGoBack() ? router.back() : router.replace(other)),
};
