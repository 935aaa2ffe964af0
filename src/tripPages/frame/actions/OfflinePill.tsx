import { Pressable, StyleSheet } from 'react-native';

import { offlineLabel } from '@/saving/offlineLabel';
import type { OfflineStatus } from '@/saving/offlineState';
import { offlineTexts } from '@/saving/offlineTexts';
import { formatPercent } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

type Props = { status: OfflineStatus; percent: number | null; onPress: () => void };

/** Beside the menu while the trip is being saved, and when its copy is out of date. */
export function OfflinePill({ status, percent, onPress }: Props) {
  const t = useTexts(offlineTexts);
  const locale = useLocale();
  const { colors } = useColors();
  const isBehind = status === 'behind';
  if (percent === null && !isBehind) return null;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={offlineLabel(t, status, percent)}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [
        styles.pill,
        {
          backgroundColor: pressed ? colors.buttonSecondaryPressed : colors.cardBackground,
          boxShadow: `0px 2px 10px ${colors.cardShadow}`,
        },
      ]}
    >
      <Icon name={isBehind ? 'refresh' : 'cloud-download'} size={18} color="primary" />
      <Text size="small" weight="medium" color="primary" style={styles.text}>
        {isBehind && t('offline.update_short')}
        {status === 'waiting' && t('downloadCenter.trip_waiting')}
        {!isBehind && status !== 'waiting' && formatPercent(locale, percent ?? 0)}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 44,
    paddingHorizontal: space.m,
    borderRadius: radius.round,
  },
  text: { fontVariant: ['tabular-nums'] },
});
