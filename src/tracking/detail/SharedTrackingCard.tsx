import { StyleSheet, View } from 'react-native';

import { formatMoney } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { ColorName } from '@/core/ui/themeColors';
import { trackingCurrency, trackingUnitAmount } from '@/offers/trackings/trackingPrices';
import { trackedOfferTexts } from '@/offers/trackings/trackedOfferTexts';
import type { PriceTracking } from '@/records/priceTracking';

import { sharedTexts } from './sharedTexts';
import { TrackingChart } from './TrackingChart';
import { TrackingHead } from './TrackingHead';
import { TrackingPrice } from './TrackingPrice';

/** What somebody else tracks: its price, and how that has moved. */
export function SharedTrackingCard({ tracking }: { tracking: PriceTracking }) {
  const t = useTexts(sharedTexts, trackedOfferTexts);
  return (
    <Card style={styles.card}>
      <View>
        <Text size="small" weight="bold" color="primary">
          {t(`trip_trackings.kind_${tracking.kind}`)}
        </Text>
        <TrackingHead tracking={tracking} />
      </View>
      {tracking.current_price !== null && <TrackingPrice tracking={tracking} />}
      {(tracking.price_series?.length ?? 0) > 1 && (
        <TrackingChart tracking={tracking} height={150} />
      )}
      <Figures tracking={tracking} />
    </Card>
  );
}

function Figures({ tracking }: { tracking: PriceTracking }) {
  const t = useTexts(sharedTexts);
  const locale = useLocale();
  const money = (price: number | null | undefined) => {
    const amount = trackingUnitAmount(price, tracking);
    return amount === null ? null : formatMoney(locale, amount, trackingCurrency(tracking));
  };
  const figures: [label: string, value: string | null, color?: ColorName][] = [
    [t('price_tracking.lowest_seen'), money(tracking.lowest_price), 'priceLowest'],
    [t('price_tracking.average'), money(tracking.avg_price)],
    [t('price_tracking.days_tracked'), tracking.points ? String(tracking.points) : null],
  ];
  return (
    <View style={styles.figures}>
      {figures.map(
        ([label, value, color]) =>
          value && (
            <View key={label} accessible style={styles.figure}>
              <Text weight="bold" color={color} align="center">
                {value}
              </Text>
              <Text size="caption" color="textSecondary" align="center">
                {label}
              </Text>
            </View>
          ),
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.l },
  figures: { flexDirection: 'row', gap: space.s },
  figure: { flex: 1 },
});
