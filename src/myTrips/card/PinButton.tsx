import { Pressable, StyleSheet } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { radius } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { Drawing } from '@/platform/drawing';

import { cardTexts } from './cardTexts';

/** A push pin seen at an angle, its needle at the lower left. */
const PIN_ICON_PATH =
  'M16.25 4.75a1 1 0 0 0-1.4 0l-.6.6-1.65-.45a1 1 0 0 0-1 .3L9.3 7.5l-.05-.05a1 1 0 0 0-1.4 0 1 1 0 0 0 0 1.4l2.9 2.9-8.5 8.5a.7.7 0 1 0 1 1l8.5-8.5 2.9 2.9a1 1 0 0 0 1.4 0 1 1 0 0 0 0-1.4l-.05-.05 2.7-2.7a1 1 0 0 0 .3-1l-.45-1.65.6-.6a1 1 0 0 0 0-1.4l-3.55-3.55z';
const GOLD = '#f5c518';

type Props = { pinned: boolean; busy: boolean; onPress: () => void };

export function PinButton({ pinned, busy, onPress }: Props) {
  const t = useTexts(cardTexts);
  const { colors } = useColors();
  const look = pinned
    ? { fill: GOLD, stroke: GOLD, strokeWidth: 0.3 }
    : { stroke: colors.textSecondary, strokeWidth: 1.2 };
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t(pinned ? 'my_trips.unpin' : 'my_trips.pin')}
      aria-busy={busy}
      disabled={busy}
      hitSlop={6}
      onPress={onPress}
      style={[styles.button, { backgroundColor: colors.cardBackground }, busy && styles.busy]}
    >
      <Drawing width={22} height={22} units={24} shapes={[{ path: PIN_ICON_PATH, ...look }]} />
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
  busy: { opacity: 0.4 },
});
