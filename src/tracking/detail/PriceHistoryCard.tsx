import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { hasEnoughPriceHistory } from '@/offers/trackings/priceCharts';
import { trackingPriceUnit } from '@/offers/trackings/priceUnits';
import { priceUnitLabel } from '@/offers/trackings/priceWords';
import {
  isTrackingConverted,
  trackingCurrency,
  trackingSourceCurrency,
} from '@/offers/trackings/trackingPrices';
import type { PriceTracking } from '@/records/priceTracking';

import { detailTexts } from './detailTexts';
import { TrackingChart } from './TrackingChart';

/** What a tracked thing has cost over the last weeks. */
export function PriceHistoryCard({ tracking }: { tracking: PriceTracking }) {
  const t = useTexts(detailTexts);
  const locale = useLocale();
  const { unit, divisor } = trackingPriceUnit(tracking);
  return (
    <Card style={styles.card}>
      <View style={styles.title}>
        <Text heading weight="bold">
          {t('flight_tracking.trend_30d')}
        </Text>
        <Text size="caption" color="textSecondary">
          {divisor ? priceUnitLabel(locale, unit) : ''}
        </Text>
      </View>
      <TrackingChart tracking={tracking} />
      {!tracking.outdated && !hasEnoughPriceHistory(tracking) && (
        <Text size="small" color="textSecondary">
          {t('price_tracking.new_tracking_hint')}
        </Text>
      )}
      {isTrackingConverted(tracking) && (
        <Text size="caption" color="textSecondary">
          {t('price_tracking.converted_note', {
            currency: trackingCurrency(tracking),
            source: trackingSourceCurrency(tracking),
          })}
        </Text>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.m },
  title: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    columnGap: space.s,
  },
});
