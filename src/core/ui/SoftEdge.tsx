import { StyleSheet, View } from 'react-native';

import { isRightToLeft } from '@/platform/language/direction';

import { space } from './scale';
import { useColors } from './useColors';

/**
 * Stands last around a row that scrolls sideways on a card: what goes on there fades, in place of
 * ending within an icon. The row begins and ends with some padding.
 */
export function SoftEdge({ side }: { side: 'start' | 'end' }) {
  const { colors } = useColors();
  const isLeft = (side === 'start') !== isRightToLeft();
  const ground = colors.cardBackground;
  const fade = `linear-gradient(to ${isLeft ? 'right' : 'left'}, ${ground}, ${ground}00)`;
  return (
    <View
      aria-hidden
      style={[
        styles.edge,
        { [side]: 0, experimental_backgroundImage: fade },
        // The browser's name for the same.
        { backgroundImage: fade },
      ]}
    />
  );
}

const WIDTH = space.xl;

const styles = StyleSheet.create({
  edge: { position: 'absolute', top: 0, bottom: 0, width: WIDTH, pointerEvents: 'none' },
});
