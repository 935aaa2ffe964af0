import { shownPath } from '@/core/ui/shownPath';

import { TABS } from './tabs';

let isTouched = false;

/** For the view around all pages: it sees each touch first, and takes none. */
export function noteTouch(): boolean {
  isTouched = true;
  return false;
}

/**
 * Whether the app may open something by itself: nobody has begun anything since its start. Whoever
 * followed a link or a notice has come for something else, too.
 */
export const isUntouched = (): boolean =>
  !isTouched && TABS.some(({ route }) => route === shownPath());
