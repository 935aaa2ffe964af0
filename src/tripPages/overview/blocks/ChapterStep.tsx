import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { Icon } from '@/core/ui/Icon';
import { radius } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { useReduceMotion } from '@/core/ui/useReduceMotion';
import type { ChapterState } from '@/trips/facts/chapters';

/** How far a chapter is: written, being written, or its number. */
export function ChapterStep({ state, number }: { state: ChapterState; number: number }) {
  const { colors } = useColors();
  const still = useReduceMotion();
  if (state === 'writing')
    return (
      <View aria-hidden style={styles.step}>
        <ActivityIndicator color={colors.primary} animating={!still} hidesWhenStopped={false} />
      </View>
    );
  if (state === 'done')
    return (
      <View style={[styles.step, { backgroundColor: colors.primary }]}>
        <Icon name="check" size={18} color="buttonText" strokeWidth={3} />
      </View>
    );
  return (
    <View style={[styles.step, styles.ring, { borderColor: colors.border }]}>
      <Text size="small" weight="bold" color="textSecondary" align="center">
        {number}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  step: {
    width: 36,
    height: 36,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
  ring: { borderWidth: 2 },
});
