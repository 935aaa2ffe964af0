import { useState } from 'react';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { latest } from '@/core/tools/latest';
import { dialog } from '@/core/ui/dialog';
import { useOnLeaving } from '@/core/ui/useOnLeaving';
import type { PriceTracking } from '@/records/priceTracking';

import { bookingTexts } from './bookingTexts';
import { openTrackingBooking } from './openTrackingBooking';

/** Who leaves the page while flights are looked for is not led to them any more. */
export function useTrackingBooking(tracking: PriceTracking) {
  const [presses] = useState(() => latest());
  const [isBusy, setIsBusy] = useState(false);
  useOnLeaving((what) => {
    if (what === 'app') return;
    presses.cancel();
    setIsBusy(false);
  });

  async function book(): Promise<void> {
    const isWanted = presses.begin();
    setIsBusy(true);
    try {
      await openTrackingBooking(tracking, isWanted);
    } catch (error) {
      if (isWanted())
        dialog.notice(
          bookingTexts.t('flight_tracking.search_failed'),
          getNetworkErrorMessage(error),
        );
    }
    if (isWanted()) setIsBusy(false);
  }

  return { isBusy, book: () => void book() };
}
