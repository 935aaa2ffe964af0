import { StyleSheet, View, type ViewProps } from 'react-native';

import { useLocale } from '@/core/texts/useTexts';
import { Drawing } from '@/platform/drawing/drawing';
import type { TrendPoint } from '@/records/tripReports';

import { circle } from '../circle';
import { Text } from '../Text';
import { useColors } from '../useColors';
import { formatTick, trendPlot } from './trendPlot';

type Props = {
  title: string;
  points: TrendPoint[];
  color: string;
  xLabel: string;
  yLabel: string;
};

const WORDS = 40;
/** The browser form reads the direction of styles from here. */
const inBrowser = { dir: 'ltr' } as ViewProps;

/** Month by month, from left to right in every language. */
export function TrendChart({ title, points, color, xLabel, yLabel }: Props) {
  const { colors } = useColors();
  const locale = useLocale();
  const chart = trendPlot(points);
  if (!chart) return null;
  const { width, height, start, top, end, base, most, dots, line } = chart;
  const axis = { stroke: colors.border, strokeWidth: 1 };
  return (
    <View accessible accessibilityRole="image" accessibilityLabel={title}>
      <Text size="small" weight="bold">
        {title}
      </Text>
      <View style={[styles.chart, { width, height }]} {...inBrowser}>
        <Drawing
          width={width}
          height={height}
          shapes={[
            { path: `M${start},${top}V${base}H${end}`, ...axis },
            { path: line, stroke: color, strokeWidth: 2 },
            ...dots.map(({ x, y }, i) => ({
              path: circle(x, y, i === dots.length - 1 ? 2.6 : 1.6),
              fill: color,
            })),
          ]}
        />
        <Label text={most} at={{ start: 0, top: top - 6, width: start - 4 }} end />
        <Label text={0} at={{ start: 0, top: base - 10, width: start - 4 }} end />
        {dots.map(
          ({ x, label }, i) =>
            label !== null && (
              <Label
                key={i}
                text={formatTick(label, locale)}
                at={{ start: x - WORDS / 2, top: base + 3, width: WORDS }}
              />
            ),
        )}
        <Label text={xLabel} at={{ start, top: base + 16, width: end - start }} bold />
        <Label
          text={yLabel}
          bold
          at={{
            start: 6 - (base - top) / 2,
            top: (top + base) / 2 - 6,
            width: base - top,
            transform: [{ rotate: '-90deg' }],
          }}
        />
      </View>
    </View>
  );
}

type LabelProps = { text: string | number; at: object; end?: boolean; bold?: boolean };

const Label = ({ text, at, end, bold }: LabelProps) => (
  <Text
    color="textSecondary"
    weight={bold ? 'medium' : 'regular'}
    align="center"
    maxFontSizeMultiplier={1}
    numberOfLines={1}
    style={[styles.label, end && styles.end, at]}
  >
    {text}
  </Text>
);

const styles = StyleSheet.create({
  chart: { direction: 'ltr' },
  label: { position: 'absolute', fontSize: 9, lineHeight: 12 },
  end: { textAlign: 'right' },
});
