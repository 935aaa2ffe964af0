import { Pressable, StyleSheet } from 'react-native';

import { Text } from '@/core/ui/Text';
import type { PosterArea, PosterPress } from '@/posters/poster.types';

interface Props {
  areas: PosterArea[];
  scale: number;
  isBusy?: (press: PosterPress) => boolean;
  onPress: (press: PosterPress) => void;
}

/** What only the preview shows: that a corner can be pressed. */
function signOf(press: PosterPress): string | null {
  if (press.kind === 'star') return press.pick.creator_recommended ? '★' : '☆';
  return press.kind === 'stop' && press.isCorner ? '×' : null;
}

export const PosterAreas = ({ areas, scale, isBusy, onPress }: Props) =>
  areas.map(({ id, label, press, x, y, width, height }) => {
    const sign = signOf(press);
    const disabled = isBusy?.(press) ?? false;
    const place = { left: x * scale, top: y * scale, width: width * scale, height: height * scale };
    return (
      <Pressable
        key={`${id} ${x} ${y}`}
        testID={id}
        accessibilityRole="button"
        accessibilityLabel={label}
        accessibilityState={{ disabled }}
        disabled={disabled}
        onPress={() => onPress(press)}
        style={({ pressed }) => [
          styles.area,
          place,
          pressed && styles.pressed,
          disabled && styles.busy,
        ]}
      >
        {sign && (
          <Text
            maxFontSizeMultiplier={1}
            style={[
              styles.sign,
              { fontSize: 13 * scale, lineHeight: 17 * scale, width: 17 * scale },
            ]}
          >
            {sign}
          </Text>
        )}
      </Pressable>
    );
  });

const styles = StyleSheet.create({
  area: { position: 'absolute', alignItems: 'center', justifyContent: 'center', borderRadius: 6 },
  pressed: { backgroundColor: 'rgba(0, 0, 0, 0.08)' },
  busy: { opacity: 0.4 },
  sign: {
    textAlign: 'center',
    color: '#1f2937',
    backgroundColor: 'rgba(255, 255, 255, 0.85)',
    borderRadius: 20,
    overflow: 'hidden',
  },
});
