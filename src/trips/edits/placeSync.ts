import type { SendOptions } from '@/core/outbox/outbox.types';
import { createSender } from '@/core/outbox/sender';
import { dialog } from '@/core/ui/dialog';

import { conflictTexts, ownPlaceTexts } from './ownPlaceTexts';
import { placeOutbox, takeUntoldConflict } from './placeOutbox';

/** Sends changes of days that were made while the backend was out of reach. */
export const placeSender = createSender([placeOutbox], () => {
  const reason = takeUntoldConflict();
  if (reason) dialog.notice(ownPlaceTexts.t(conflictTexts[reason]));
});

/** Ends when everything was tried that is due. `force` also tries what the network has held up. */
export const flushPlaceQueue = (options?: SendOptions): Promise<number | null> =>
  placeSender.flush(options);
