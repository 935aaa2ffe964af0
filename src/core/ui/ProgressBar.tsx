import { StyleSheet, View } from 'react-native';

import { useColors } from './useColors';

type Props = {
  /** From 0 to 100. */
  percent: number;
  /** What is under way. */
  label: string;
  /** Stands on a ground of its own, where the usual track couldn't be seen. */
  tinted?: boolean;
};

export function ProgressBar({ percent, label, tinted = false }: Props) {
  const { colors } = useColors();
  return (
    <View
      accessibilityRole="progressbar"
      accessibilityLabel={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent}
      style={[
        styles.track,
        { backgroundColor: tinted ? colors.inputBorder : colors.backgroundTertiary },
      ]}
    >
      <View style={[styles.bar, { width: `${percent}%`, backgroundColor: colors.buttonPrimary }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  track: { height: 8, borderRadius: 4, overflow: 'hidden' },
  bar: { height: 8, borderRadius: 4 },
});
