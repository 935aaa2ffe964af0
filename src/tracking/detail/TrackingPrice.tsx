import { View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useTimeAgo } from '@/core/ui/useTimeAgo';
import { TrackingPriceStack } from '@/offers/trackings/TrackingPriceStack';
import type { PriceTracking } from '@/records/priceTracking';

import { listTexts } from '../list/listTexts';
import { PriceTrend } from '../list/PriceTrend';

const checkedAt = (tracking: PriceTracking): number =>
  Date.parse(
    (tracking.kind === 'cruise' && tracking.last_offer_summary?.scraped_at) ||
      tracking.last_polled_at ||
      '',
  );

type Props = {
  tracking: PriceTracking;
  /** Tells when it was last looked up. */
  showsAge?: boolean;
};

/** What it costs now, and how far that is from the first price. */
export function TrackingPrice({ tracking, showsAge = false }: Props) {
  const t = useTexts(listTexts);
  const checked = checkedAt(tracking);
  const time = useTimeAgo(checked);
  return (
    <View style={{ gap: space.xs }}>
      <TrackingPriceStack tracking={tracking} align="start" size="hero" />
      <PriceTrend tracking={tracking} />
      {showsAge && checked > 0 && (
        <Text size="caption" color="textSecondary">
          {t('price_tracking.checked', { time })}
        </Text>
      )}
    </View>
  );
}
