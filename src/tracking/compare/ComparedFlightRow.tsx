import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { Icon } from '@/core/ui/Icon';
import { pushOnce } from '@/core/ui/pushOnce';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { PriceTrend } from '../list/PriceTrend';
import type { ComparedFlight } from './comparedFlight';
import { comparisonTexts } from './comparisonTexts';

type Props = {
  flight: ComparedFlight;
  /** Of its line in the chart. */
  color: string;
  isBest: boolean;
};

export function ComparedFlightRow({ flight, color, isBest }: Props) {
  const t = useTexts(comparisonTexts);
  const { tracking, dates, party, pin, price, unit } = flight;
  const best = isBest && t('tracking_comparison.best_current');
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => void pushOnce(`/search/price-tracking/${tracking.id}`)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={[styles.dot, { backgroundColor: color }]} />
      <View style={styles.words}>
        <Text weight="medium">{dates}</Text>
        {[party, pin].map(
          (text) =>
            !!text && (
              <Text key={text} size="small" color="textSecondary">
                {text}
              </Text>
            ),
        )}
        <PriceTrend tracking={tracking} />
        {best && (
          <View style={styles.best}>
            <Badge kind="success" text={best} />
          </View>
        )}
      </View>
      <View style={styles.price}>
        <Text weight="bold">{price}</Text>
        {!!unit && (
          <Text size="caption" color="textSecondary">
            {unit}
          </Text>
        )}
      </View>
      <Icon name="chevron-forward" size={18} color="textMuted" />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: space.m },
  pressed: { opacity: 0.7 },
  dot: { width: 12, height: 12, borderRadius: radius.round },
  words: { flex: 1, gap: space.xs },
  best: { flexDirection: 'row' },
  price: { alignItems: 'flex-end' },
});
