import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon, type IconName } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { type StayTextKey, stayTexts } from './stayTexts';
import type { StayChip } from './stayView';

const ICONS: Partial<Record<StayTextKey, IconName>> = {
  'stay.booked': 'ticket',
  'stay.booked_number': 'ticket',
  'stay.suggested': 'sparkles',
};

/** Says where the night's stay comes from. */
export function TonightChip({ chip }: { chip: StayChip | null }) {
  const t = useTexts(stayTexts);
  const { colors } = useColors();
  if (!chip) return null;
  const text = t(chip.key, chip.parameters);
  return (
    <View
      accessible
      accessibilityLabel={text}
      style={[styles.chip, { borderColor: colors.primary, backgroundColor: colors.cardBackground }]}
    >
      <Icon name={ICONS[chip.key] ?? 'hotel'} size={12} color="primary" />
      <Text size="caption" weight="medium" color="primary" numberOfLines={1} style={styles.text}>
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    maxWidth: '100%',
    gap: space.xs,
    marginTop: space.xs,
    paddingHorizontal: space.s,
    paddingVertical: 2,
    borderRadius: radius.round,
    borderWidth: 1,
  },
  text: { flexShrink: 1 },
});
