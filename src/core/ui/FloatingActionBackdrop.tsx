import { View } from 'react-native';

import { useColors } from './useColors';

export const FLOATING_ACTION_FADE_HEIGHT = 56;
const MID_OPACITY = 0.55;
const MAX_OPACITY = 0.8;

/** Rises softly above the buttons, then evenly behind them. */
const fade = Array.from({ length: 16 }, (_, i) => ((i + 1) / 16) ** 2 * MID_OPACITY);
const ramp = Array.from(
  { length: 12 },
  (_, i) => MID_OPACITY + ((i + 1) / 12) * (MAX_OPACITY - MID_OPACITY),
);

type Props = {
  /** How far below the bar the screen's edge is. */
  extendBelow?: number;
  extendAbove?: number;
  fadeHeight?: number;
  color?: string;
  testID?: string;
};

/** Stands first in a bar of floating buttons, and keeps the list below from ending in a hard edge. */
export function FloatingActionBackdrop({
  extendBelow = 0,
  extendAbove = 0,
  fadeHeight = FLOATING_ACTION_FADE_HEIGHT,
  color,
  testID,
}: Props) {
  const { colors } = useColors();
  const backgroundColor = color ?? colors.background;
  return (
    <View
      testID={testID}
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      style={{
        position: 'absolute',
        top: -fadeHeight - extendAbove,
        bottom: -extendBelow,
        start: 0,
        end: 0,
        pointerEvents: 'none',
      }}
    >
      {fade.map((opacity) => (
        <View
          key={opacity}
          style={{ height: fadeHeight / fade.length, backgroundColor, opacity }}
        />
      ))}
      {ramp.map((opacity) => (
        <View key={opacity} style={{ flex: 1, backgroundColor, opacity }} />
      ))}
    </View>
  );
}
