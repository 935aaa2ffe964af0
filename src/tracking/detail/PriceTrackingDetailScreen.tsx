import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { IconButton } from '@/core/ui/IconButton';
import { router } from '@/core/ui/router';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { trackingLabel } from '@/offers/trackings/trackingLabel';
import { trackTexts } from '@/offers/trackings/trackTexts';
import { shareOrCopy } from '@/sharing/shareOrCopy';

import { detailTexts } from './detailTexts';
import { isBookable } from './openTrackingBooking';
import { TrackingBookingButton } from './TrackingBookingButton';
import { TrackingDetails } from './TrackingDetails';
import { TrackingSkeleton } from './TrackingSkeleton';
import { useLeaveTracking } from './useLeaveTracking';
import { useTracking } from './useTracking';

/** One tracked price: how it has moved, what was found last, and the way to book it. */
export function PriceTrackingDetailScreen({ id, tripId }: { id: number; tripId: number }) {
  const t = useTexts(detailTexts, trackTexts, commonTexts);
  const locale = useLocale();
  const { tracking, isGone, error, reload } = useTracking(id);
  const leave = useLeaveTracking(tripId);
  const address = tracking?.shareable_url;
  const share = () => {
    const message = t('price_tracking.share_message', { label: trackingLabel(locale, tracking!) });
    void shareOrCopy(`${message}\n${address}`, t('common.share'));
  };
  return (
    <Screen
      back={leave}
      title={t('flight_tracking.detail_title')}
      actions={address && <IconButton icon="share" label={t('common.share')} onPress={share} />}
      refresh={reload}
      contentStyle={{ gap: space.xl }}
      footer={tracking && isBookable(tracking) && <TrackingBookingButton tracking={tracking} />}
    >
      {isGone ? (
        <EmptyState
          icon="trending-down"
          title={t('flight_tracking.not_found')}
          action={{
            title: t('price_tracking.title'),
            onPress: () => router.replace('/search/price-tracking'),
          }}
        />
      ) : (
        !!error && (
          <ErrorNotice text={getNetworkErrorMessage(error)} onRetry={() => void reload()} />
        )
      )}
      {tracking && <TrackingDetails tracking={tracking} reload={reload} onStopped={leave} />}
      {!tracking && !error && <TrackingSkeleton />}
    </Screen>
  );
}
