import { StyleSheet, View } from 'react-native';

import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { FootNote } from './FootNote';

interface Props {
  label: string;
  color: string;
  /** The most that it takes. */
  lines?: number;
}

/** Says at the map's lower edge what the chosen marker stands for, clear of all other markers. */
export function SelectedName({ label, color, lines = 1 }: Props) {
  const { colors } = useColors();
  return (
    <FootNote>
      <View aria-live="polite" style={styles.row}>
        <View style={[styles.chip, { backgroundColor: colors.cardBackground }]}>
          <View style={[styles.dot, { backgroundColor: color }]} />
          <Text size="small" weight="medium" numberOfLines={lines} style={styles.name}>
            {label}
          </Text>
        </View>
      </View>
    </FootNote>
  );
}

const styles = StyleSheet.create({
  row: { alignItems: 'center', pointerEvents: 'none' },
  chip: {
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.m,
    paddingVertical: 6,
    borderRadius: 16,
    boxShadow: '0px 2px 10px rgba(0, 0, 0, 0.2)',
  },
  dot: { width: 10, height: 10, borderRadius: 5 },
  name: { flexShrink: 1 },
});
