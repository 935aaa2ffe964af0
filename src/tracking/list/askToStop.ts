import { commonTexts } from '@/core/texts/commonTexts';
import { clientTexts } from '@/core/client/clientTexts';
import { getCurrentLocale } from '@/core/texts/texts';
import { dialog } from '@/core/ui/dialog';
import { priceTrackings } from '@/offers/trackings/priceTrackings';
import { trackingLabel } from '@/offers/trackings/trackingLabel';
import type { PriceTracking } from '@/records/priceTracking';

import { trackingTexts } from './trackingTexts';

async function stop(id: number, onStopped?: () => void): Promise<void> {
  if (await priceTrackings.remove(id)) onStopped?.();
  else
    dialog.notice(
      trackingTexts.t('flight_tracking.stop_failed'),
      clientTexts.t('common.something_went_wrong'),
    );
}

/** Ends a tracking, once the traveller has said so. `onStopped` hears of it only when it is gone. */
export const askToStop = (tracking: PriceTracking, onStopped?: () => void): void =>
  dialog.ask({
    title: trackingTexts.t('flight_tracking.stop_title'),
    message: trackingLabel(getCurrentLocale(), tracking),
    buttons: [
      { text: commonTexts.t('common.cancel'), style: 'cancel' },
      {
        text: trackingTexts.t('flight_tracking.stop'),
        style: 'destructive',
        onPress: () => void stop(tracking.id, onStopped),
      },
    ],
  });
