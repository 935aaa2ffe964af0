import { View } from 'react-native';

import { timeAgo } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { TrackingPriceStack } from '@/offers/watches/TrackingPriceStack';
import { clock } from '@/platform/clock/clock';
import type { PriceTracking } from '@/records/priceTracking';

import { listTexts } from '../list/listTexts';
import { PriceTrend } from '../list/PriceTrend';

const checkedAt = (watch: PriceTracking): number =>
  Date.parse(
    (watch.kind === 'cruise' && watch.last_offer_summary?.scraped_at) || watch.last_polled_at || '',
  );

type Props = {
  watch: PriceTracking;
  /** Tells when it was last looked up. */
  showsAge?: boolean;
};

/** What it costs now, and how far that is from the first price. */
export function TrackingPrice({ watch, showsAge = false }: Props) {
  const t = useTexts(listTexts);
  const locale = useLocale();
  const checked = checkedAt(watch);
  return (
    <View style={{ gap: space.xs }}>
      <TrackingPriceStack watch={watch} align="start" size="hero" />
      <PriceTrend watch={watch} />
      {showsAge && checked > 0 && (
        <Text size="caption" color="textSecondary">
          {t('price_tracking.checked', { time: timeAgo(locale, checked, clock.now()) })}
        </Text>
      )}
    </View>
  );
}
