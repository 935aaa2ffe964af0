import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { PriceTracking } from '@/records/priceTracking';

import { trackingTexts } from './trackingTexts';

/** How far the price has moved since the tracking began. Nothing where it has not. */
export function PriceTrend({
  tracking,
}: {
  tracking: Pick<PriceTracking, 'drop_pct' | 'current_price'>;
}) {
  const t = useTexts(trackingTexts);
  const { drop_pct: drop, current_price: price } = tracking;
  if (!drop || price === null) return null;
  const isLower = drop > 0;
  const color = isLower ? 'priceLowest' : 'errorText';
  const percent = Math.abs(drop);
  return (
    <View style={styles.trend}>
      <Icon name={isLower ? 'trending-down' : 'trending-up'} size={18} color={color} />
      <Text size="small" weight="medium" color={color}>
        {t(isLower ? 'flight_tracking.below_start' : 'flight_tracking.above_start', { percent })}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  trend: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
