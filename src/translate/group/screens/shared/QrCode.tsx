import { StyleSheet, View } from 'react-native';
import { toQR } from 'toqr';

import { radius } from '@/core/ui/scale';
import { Drawing } from '@/platform/drawing/drawing';

/** Cameras need a light edge around the code. */
const QUIET = 10;

/** Each run of dark cells in a row is one box. */
function darkCells(cells: Uint8Array, side: number): string {
  const boxes: string[] = [];
  for (let y = 0; y < side; y++)
    for (let x = 0; x < side; x++) {
      const from = x;
      while (x < side && cells[y * side + x]) x++;
      if (x > from) boxes.push(`M${from} ${y}h${x - from}v1h${from - x}z`);
    }
  return boxes.join('');
}

type Props = { text: string; size: number; label: string };

/** Dark on light in every theme: many cameras read it in no other way. */
export function QrCode({ text, size, label }: Props) {
  const cells = toQR(text);
  const side = Math.sqrt(cells.length);
  return (
    <View accessible accessibilityRole="image" accessibilityLabel={label} style={styles.frame}>
      <Drawing
        width={size}
        height={size}
        units={side}
        // The line closes the gaps that rounding leaves between the rows.
        shapes={[{ path: darkCells(cells, side), fill: '#000', stroke: '#000', strokeWidth: 0.06 }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { padding: 2 * QUIET, borderRadius: radius.l, backgroundColor: '#fff' },
});
