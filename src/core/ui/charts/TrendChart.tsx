import { useState } from 'react';

import { Drawing } from '@/platform/drawing/drawing';
import type { Shape } from '@/platform/drawing/drawing.types';

import { PhysicalLayout } from '../PhysicalLayout';
import type { ChartWord } from './chartWords';
import { DayReader } from './DayReader';
import { type TrendFrame, type TrendPlot, trendPlot, type TrendSeries } from './trendPlot';
import { Words } from './Words';

interface TrendChartProps {
  /** Read out. */
  name: string;
  series: TrendSeries[];
  frame: Omit<TrendFrame, 'width'>;
  /** The values at the lowest and the highest line, where these aren't those of the trends. */
  scale?: readonly [least: number, most: number];
  draw: (plot: TrendPlot) => { shapes: Shape[]; words: ChartWord[] };
  formatDay: (day: string) => string;
  formatValue: (value: number) => string;
}

/**
 * How values have gone from day to day, from left to right in every language. A finger, the arrow
 * keys and a screen reader read each day off it.
 */
export function TrendChart({ name, series, frame, scale, draw, ...format }: TrendChartProps) {
  const { height } = frame;
  const [width, setWidth] = useState(0);
  const plot = trendPlot(series, { width, ...frame }, scale);
  const { shapes, words } = draw(plot);
  return (
    <PhysicalLayout
      style={{ height }}
      onLayout={({ nativeEvent: { layout } }) => setWidth(Math.floor(layout.width))}
    >
      {width > 0 && plot.days.length > 0 && (
        <DayReader name={name} plot={plot} {...format}>
          <Drawing width={width} height={height} shapes={shapes} />
          <Words words={words} />
        </DayReader>
      )}
    </PhysicalLayout>
  );
}
