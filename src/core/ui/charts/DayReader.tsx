import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';

import { useTexts } from '@/core/texts/useTexts';

import { sliderProps } from '../sliderProps';
import { chartTexts } from './chartTexts';
import { DayBubble } from './DayBubble';
import { DayMarks } from './DayMarks';
import { type TrendPlot, valuesOn } from './trendPlot';
import { useDayReader } from './useDayReader';

type Props = {
  name: string;
  plot: TrendPlot;
  formatDay: (day: string) => string;
  formatValue: (value: number) => string;
  /** The drawing. It stays as it is while days are read off it. */
  children: ReactNode;
};

export function DayReader({ name, plot, formatDay, formatValue, children }: Props) {
  const t = useTexts(chartTexts);
  const { day, isDragged, gesture, move } = useDayReader(plot);
  const last = plot.days.length - 1;
  const shown = day ?? last;
  const values = valuesOn(shown, plot).map(({ dot, ...value }) => ({
    ...value,
    dot,
    text: dot && formatValue(dot.value),
  }));
  const title = formatDay(plot.days[shown]);
  const spoken = values.map(({ label, text }) =>
    [values.length > 1 && label, text ?? t('chart.no_value')].filter(Boolean).join(' '),
  );
  return (
    <GestureDetector gesture={gesture} touchAction="pan-y">
      <View
        {...sliderProps({
          label: name,
          value: shown,
          max: last,
          text: t('chart.day', { day: title, value: spoken.join(', ') }),
          onMove: move,
        })}
        style={styles.area}
      >
        <View style={styles.drawing}>{children}</View>
        {day !== null && (
          <View style={styles.drawing}>
            <DayMarks day={day} plot={plot} values={values} isDragged={isDragged} />
            <DayBubble x={plot.xOf(day)} width={plot.width} title={title} values={values} />
          </View>
        )}
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  area: { flex: 1 },
  drawing: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
