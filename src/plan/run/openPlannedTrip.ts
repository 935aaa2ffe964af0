import { pushOnce } from '@/core/ui/pushOnce';
import { router } from '@/core/ui/router';
import { shownPath } from '@/core/ui/shownPath';

import type { ReadyTrip } from './planTrip';

/**
 * Opens a trip as soon as there is one, if somebody still waits for it. The finished trip takes the
 * place of the one that was being written, unless the traveller has gone on to another screen.
 */
export function openPlannedTrip({ path, from }: ReadyTrip, isAwaited = true): void {
  if (from === path) return;
  if (!from) isAwaited && pushOnce(path);
  else if (shownPath() === from) router.replace(path);
}
