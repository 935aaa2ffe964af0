import { StyleSheet, View } from 'react-native';

import { useLocale } from '@/core/texts/useTexts';
import type { TrendPoint } from '@/records/tripReports';

import { Text } from '../Text';
import { useColors } from '../useColors';
import { drawOverMonths, formatMonth } from './monthAxes';
import { TrendChart } from './TrendChart';

type Props = {
  title: string;
  points: TrendPoint[];
  color: string;
  xLabel: string;
  yLabel: string;
};

const FRAME = { height: 136, start: 38, top: 22, end: 14, bottom: 34 };

/** How often something has happened, month by month. */
export function MonthTrend({ title, points, color, xLabel, yLabel }: Props) {
  const { colors } = useColors();
  const locale = useLocale();
  if (!points.length) return null;
  const months = points.map(({ label }) => formatMonth(label ?? '', locale));
  const values = points.map(({ value }) => Math.max(0, Number(value) || 0));
  const most = Math.max(1, ...values);
  const look = { line: colors.border, ink: colors.textSecondary, months, most, xLabel, yLabel };
  return (
    <View style={styles.trend}>
      <Text size="small" weight="bold">
        {title}
      </Text>
      <TrendChart
        name={title}
        series={[{ id: 0, color, points: values.map((value, i) => ({ day: months[i], value })) }]}
        frame={FRAME}
        scale={[0, most]}
        draw={(plot) => drawOverMonths(plot, look)}
        formatDay={(month) => month}
        formatValue={String}
      />
    </View>
  );
}

const styles = StyleSheet.create({ trend: { flexGrow: 1, flexBasis: 230, maxWidth: 360 } });
