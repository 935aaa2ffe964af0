import type { SendOptions } from '@/core/outbox/outbox.types';
import { createSender } from '@/core/outbox/sender';
import { dialog } from '@/core/ui/dialog';

import { pinTexts } from './pinTexts';
import { dismissals } from './removedPhotos';
import { photoOutbox } from './photoOutbox';
import { pinCreates, pinDeletes } from './pinOutboxes';
import { announceSynced } from './syncCounts';

export const pinOutboxes = [pinCreates, pinDeletes, dismissals, photoOutbox];

/** Sends what travellers have done with pins while the backend was out of reach. */
export const pinSender = createSender(pinOutboxes, (nextAttemptAt) => {
  const isRefused = announceSynced(nextAttemptAt);
  if (isRefused) dialog.notice(pinTexts.t('map_pins.not_taken'));
});

/** Ends when everything was tried that is due. `force` also tries what the network has held up. */
export const syncDayMapPins = (options?: SendOptions): Promise<number | null> =>
  pinSender.flush(options);
