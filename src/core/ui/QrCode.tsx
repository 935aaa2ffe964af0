import { StyleSheet, View } from 'react-native';

import { Drawing } from '@/platform/drawing/drawing';

import { qrCells } from './qrCells';
import { radius } from './scale';

/** Cameras need a light edge around the code. */
const QUIET = 20;

type Props = { text: string; size: number; label: string };

/** Dark on light in every theme: many cameras read it in no other way. */
export function QrCode({ text, size, label }: Props) {
  const { side, isDark } = qrCells(text);
  const boxes: string[] = [];
  for (let y = 0; y < side; y++)
    for (let x = 0; x < side; x++) {
      const from = x;
      while (x < side && isDark(x, y)) x++;
      if (x > from) boxes.push(`M${from} ${y}h${x - from}v1h${from - x}z`);
    }
  return (
    <View accessible accessibilityRole="image" accessibilityLabel={label} style={styles.frame}>
      <Drawing
        width={size}
        height={size}
        units={side}
        // The line closes the gaps that rounding leaves between the rows.
        shapes={[{ path: boxes.join(''), fill: '#000', stroke: '#000', strokeWidth: 0.06 }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { padding: QUIET, borderRadius: radius.l, backgroundColor: '#fff' },
});
