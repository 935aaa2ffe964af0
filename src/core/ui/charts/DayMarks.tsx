import { StyleSheet, View } from 'react-native';

import { useColors } from '../useColors';
import type { TrendDot, TrendPlot } from './trendPlot';

type Props = {
  day: number;
  plot: TrendPlot;
  values: { id: number | string; color: string; dot: TrendDot | null }[];
  /** Under a finger, which would hide smaller marks. */
  isDragged: boolean;
};

const DOT = 12;
const HALO = 26;

/** Views, since a drawing would be painted anew with every step of a finger. */
export function DayMarks({ day, plot, values, isDragged }: Props) {
  const { colors } = useColors();
  const { top, base } = plot;
  return (
    <>
      <View
        style={[
          styles.line,
          { start: plot.xOf(day), top, height: base - top, backgroundColor: colors.textMuted },
        ]}
      />
      {values.map(
        ({ id, color, dot }) =>
          dot && (
            <View key={id} style={[styles.at, { start: dot.x, top: dot.y }]}>
              {isDragged && <View style={[styles.halo, { backgroundColor: color }]} />}
              <View
                style={[styles.dot, { backgroundColor: color, borderColor: colors.cardBackground }]}
              />
            </View>
          ),
      )}
    </>
  );
}

const round = (size: number) =>
  ({
    position: 'absolute',
    start: -size / 2,
    top: -size / 2,
    width: size,
    height: size,
    borderRadius: size / 2,
  }) as const;

const styles = StyleSheet.create({
  line: { position: 'absolute', width: 1 },
  at: { position: 'absolute' },
  dot: { ...round(DOT), borderWidth: 2 },
  halo: { ...round(HALO), opacity: 0.22 },
});
