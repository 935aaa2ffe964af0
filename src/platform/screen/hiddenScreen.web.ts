import type { Modal } from 'react-native';

/** Keeps the size and the place of what is scrolled, and lets no key press reach it. */
export const hiddenScreen = { visibility: 'hidden' } as object;

/** A browser has the windows beside the screens, each in a layer of its own. */
export function hideWindow(window: Modal | null, isHidden: boolean): void {
  const layer = (window as unknown as HTMLElement | null)?.closest<HTMLElement>('body > div');
  if (layer) layer.style.display = isHidden ? 'none' : '';
}
