/*
 * Stacks the icon, the name and a line of dots, and offers them to screen readers as a single
 * header. The size changes the icon and the name; the dots are laid out once, when the module
 * loads.
 */
import { Image, StyleSheet, View } from 'react-native';

import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { Drawing } from '@/platform/drawing/drawing';

const DOT = 5;
const STEP = DOT + 6;
/**
 * The centres of the dots: the first at 2.5, the next at 13.5, the last at 2.5 + 17 × 11 = 189.5.
 */
const dots = Array.from({ length: 18 }, (_, i) => DOT / 2 + i * STEP);
/**
 * Half a dot past the last centre, 192, so that the drawing ends flush with it.
 */
const width = dots[dots.length - 1] + DOT / 2;

type Props = { size?: 'compact' | 'large'; testID?: string };

/** The app's icon and name over a dotted line, like a way on a map. */
export function BrandHeader({ size = 'compact', testID = 'brand-header' }: Props) {
  const { colors } = useColors();
  // The corner radius below grows with this side: about 21.5 for 96 and 16.1 for 72.
  const side = size === 'large' ? 96 : 72;
  return (
    <View
      accessible
      accessibilityRole="header"
      accessibilityLabel="Velmora"
      testID={testID}
      style={styles.brand}
    >
      <Image
        source={require('../../../assets/images/icon.png')}
        style={{ width: side, height: side, borderRadius: side * 0.2237 }}
      />
      <Text size={size === 'large' ? 'hero' : 'large'} weight="bold">
        Velmora
      </Text>
      <Drawing
        width={width}
        height={DOT}
        shapes={[
          {
            path: dots.map((x) => `M${x} ${DOT / 2}h0.01`).join(''),
            stroke: colors.primary,
            strokeWidth: DOT,
          },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({ brand: { alignItems: 'center', gap: space.s } });
