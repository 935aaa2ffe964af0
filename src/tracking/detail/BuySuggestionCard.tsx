import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { isBuying } from '@/offers/trackings/buyNow';
import type { AiRecommendation } from '@/records/priceTracking';

import { trackingTexts } from '../list/trackingTexts';
import { detailTexts } from './detailTexts';

const looks = {
  buy: {
    fill: 'successBackground',
    ink: 'text',
    icon: 'check-circle',
    label: 'flight_tracking.buy_now',
  },
  wait: {
    fill: 'warningBackground',
    ink: 'warningText',
    icon: 'clock',
    label: 'flight_tracking.wait',
  },
} as const;

/** Whether to book now or to wait, and why. */
export function BuySuggestionCard({ suggestion }: { suggestion?: AiRecommendation | null }) {
  const t = useTexts(trackingTexts, detailTexts);
  const { colors } = useColors();
  if (!suggestion) return null;
  const { fill, ink, icon, label } = looks[isBuying(suggestion) ? 'buy' : 'wait'];
  return (
    <View accessible style={[styles.card, { backgroundColor: colors[fill] }]}>
      <View style={styles.line}>
        <Icon name={icon} size={20} color={ink} />
        <Text weight="bold" color={ink} style={styles.label}>
          {t(label)}
        </Text>
        <Text size="caption">{t('flight_tracking.suggestion_heading')}</Text>
      </View>
      <Text size="small">{suggestion.reason}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.xs, padding: space.l, borderRadius: radius.l },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  label: { flex: 1 },
});
