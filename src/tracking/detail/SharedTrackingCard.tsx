import { StyleSheet, View } from 'react-native';

import { formatMoney } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { ColorName } from '@/core/ui/themeColors';
import { trackingCurrency, trackingUnitAmount } from '@/offers/watches/watchPrices';
import { watchTexts } from '@/offers/watches/watchTexts';
import type { PriceTracking } from '@/records/priceTracking';

import { sharedTexts } from './sharedTexts';
import { TrackingChart } from './TrackingChart';
import { TrackingHead } from './TrackingHead';
import { TrackingPrice } from './TrackingPrice';

/** What somebody else watches: its price, and how that has moved. */
export function SharedTrackingCard({ watch }: { watch: PriceTracking }) {
  const t = useTexts(sharedTexts, watchTexts);
  return (
    <Card style={styles.card}>
      <View>
        <Text size="small" weight="bold" color="primary">
          {t(`trip_trackings.kind_${watch.kind}`)}
        </Text>
        <TrackingHead watch={watch} />
      </View>
      {watch.current_price !== null && <TrackingPrice watch={watch} />}
      {(watch.price_series?.length ?? 0) > 1 && <TrackingChart watch={watch} height={150} />}
      <Figures watch={watch} />
    </Card>
  );
}

function Figures({ watch }: { watch: PriceTracking }) {
  const t = useTexts(sharedTexts);
  const locale = useLocale();
  const money = (price: number | null | undefined) => {
    const amount = trackingUnitAmount(price, watch);
    return amount === null ? null : formatMoney(locale, amount, trackingCurrency(watch));
  };
  const figures: [label: string, value: string | null, color?: ColorName][] = [
    [t('price_tracking.lowest_seen'), money(watch.lowest_price), 'priceLowest'],
    [t('price_tracking.average'), money(watch.avg_price)],
    [t('price_tracking.days_tracked'), watch.points ? String(watch.points) : null],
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
