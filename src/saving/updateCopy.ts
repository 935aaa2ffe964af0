import { isTransientKind } from '@/core/downloads/downloadError';
import { onCostlyNetwork } from '@/core/downloads/unmeteredWifi';
import type { KnownTrip } from '@/records/tripAddress';

import { cancelTripDownload, getTripDownload, startTripDownload } from './download/tripDownloads';

interface Options {
  tripName?: string | null;
  /** It goes on where it may cost something. */
  overMobile?: boolean;
}

/**
 * Brings a copy up to date without being asked. Off Wi-Fi it ends and leaves the copy as it was,
 * unless the traveller waits for it by now. Answers whether it may come to a better end later.
 */
export async function updateCopy(
  trip: KnownTrip,
  { tripName, overMobile = false }: Options,
): Promise<boolean> {
  let isBrokenOff = false;
  const endWatch = onCostlyNetwork(() => {
    if (overMobile || !getTripDownload(trip)?.automatic) return;
    isBrokenOff = true;
    cancelTripDownload(trip);
  });
  const about = { tripName: tripName ?? undefined, automatic: true };
  const { errorKind } = await startTripDownload(trip, about);
  endWatch();
  return isBrokenOff || isTransientKind(errorKind);
}
