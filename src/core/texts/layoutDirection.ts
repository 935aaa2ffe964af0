import { storedValue } from '../tools/stored';
import { isRightToLeft, restartApp, setRightToLeft } from '@/platform/language/direction';

import { isRtlLocale } from './locales';
import { onLocaleChange } from './texts';

const directions = ['ltr', 'rtl'] as const;

/** The direction of the last restart, so that one that did not help is not repeated for ever. */
const reloadAttempt = storedValue({
  key: 'layout_direction_reload_attempt',
  read: (stored) => directions.find((word) => word === stored) ?? null,
});

let restarting = false;
let stop: (() => void) | null = null;

/** Lays the app out as the language is read. Answers whether that takes a restart of the app. */
export async function applyLayoutDirection(locale: string): Promise<boolean> {
  if (!locale) return false;
  const rightToLeft = isRtlLocale(locale);
  const wanted = rightToLeft ? 'rtl' : 'ltr';
  if (isRightToLeft() === rightToLeft) {
    await reloadAttempt.remove().catch(() => {});
    return false;
  }
  setRightToLeft(rightToLeft);
  if (restarting) return false;
  restarting = true;
  try {
    if ((await reloadAttempt.get().catch(() => null)) === wanted) {
      console.warn(
        `[layoutDirection] Reloaded for ${wanted} but the layout is still not ${wanted}; not reloading again`,
      );
      restarting = false;
      return false;
    }
    await reloadAttempt.set(wanted).catch(() => {});
    await restartApp(`Layout direction ${wanted}`);
    return true;
  } catch (error) {
    restarting = false;
    console.warn('[layoutDirection] Could not reload the app:', error);
    return false;
  }
}

/** Starts once, before the first language is set. Answers how to end it. */
export function startLayoutDirectionSync(): () => void {
  stop ??= onLocaleChange((locale) => {
    applyLayoutDirection(locale).catch((error) =>
      console.warn('[layoutDirection] Could not apply the layout direction:', error),
    );
  });
  return () => {
    stop?.();
    stop = null;
  };
}
