import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { radius } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { Drawing } from '@/platform/drawing/drawing';

import { cardTexts } from './cardTexts';

/** A push pin: its head and foot, and the needle. */
const PIN_ICON_PATH =
  'M8 2.5h8a1.25 1.25 0 0 1 0 2.5h-.75l.6 5.2c1.9.8 3.15 2.3 3.15 4.3H5c0-2 1.25-3.5 3.15-4.3l.6-5.2H8a1.25 1.25 0 0 1 0-2.5zM12 14.5v7';
const GOLD = '#f5c518';

type Props = { pinned: boolean; busy: boolean; disabled: boolean; onPress: () => void };

export function PinButton({ pinned, busy, disabled, onPress }: Props) {
  const t = useTexts(cardTexts);
  const { colors } = useColors();
  const look = pinned
    ? { fill: GOLD, stroke: GOLD, strokeWidth: 1.6 }
    : { stroke: colors.textSecondary, strokeWidth: 1.6 };
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t(pinned ? 'my_trips.unpin' : 'my_trips.pin')}
      aria-busy={busy}
      disabled={busy || disabled}
      hitSlop={6}
      onPress={onPress}
      style={[
        styles.button,
        { backgroundColor: colors.cardBackground },
        (busy || disabled) && styles.off,
      ]}
    >
      <View style={styles.tilted}>
        <Drawing width={22} height={22} units={24} shapes={[{ path: PIN_ICON_PATH, ...look }]} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    top: 10,
    end: 10,
    width: 40,
    height: 40,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
  tilted: { transform: [{ rotate: '35deg' }] },
  off: { opacity: 0.4 },
});
