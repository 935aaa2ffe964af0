import { usePathname } from 'expo-router';
import { useEffect } from 'react';

let path = '/';
let waiting: (() => void)[] | null = null;

/** The address of the screen in front, for what doesn't happen on a screen. */
export const shownPath = (): string => path;

/** From the start of the app on: the router forgets where it is sent before there is a screen. */
export const awaitFirstScreen = (): void => void (waiting = []);

/** Does it now, or as soon as there is a screen. */
export const onceShown = (deed: () => void): void => void (waiting ? waiting.push(deed) : deed());

/** Not inside the hook: there the compiler would read `waiting` after it is emptied. */
export function noteShownPath(now: string): void {
  path = now;
  const held = waiting;
  waiting = null;
  held?.forEach((deed) => deed());
}

/** Once, in the root layout. */
export function useShownPath(): void {
  const now = usePathname();
  useEffect(() => noteShownPath(now), [now]);
}
