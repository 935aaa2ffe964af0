import { useState } from 'react';
import { Gesture } from 'react-native-gesture-handler';

import { dayAt, type TrendPlot } from './trendPlot';

/** Sideways, before a finger reads the chart. The page scrolls with any other. */
const SLOP = 6;
const TAP_SLOP = 10;

const dataOf = ({ days, lines }: TrendPlot): string =>
  JSON.stringify([days, lines.map(({ id, dots }) => [id, dots.map(({ value }) => value)])]);

/** The day that is read off a chart, until its data change. */
export function useDayReader(plot: TrendPlot) {
  const data = dataOf(plot);
  const [read, setRead] = useState({ day: null as number | null, data });
  const [isDragged, setIsDragged] = useState(false);
  const day = read.data === data ? read.day : null;
  const last = plot.days.length - 1;

  const show = (next: number | null) => {
    if (next !== day) setRead({ day: next, data });
  };
  const drag = Gesture.Pan()
    .runOnJS(true)
    .maxPointers(1)
    .activeOffsetX([-SLOP, SLOP])
    .failOffsetY([-SLOP, SLOP])
    .withTestId('read-days')
    .onStart(() => setIsDragged(true))
    .onUpdate(({ x }) => show(dayAt(x, plot)))
    .onFinalize(() => setIsDragged(false));
  const tap = Gesture.Tap()
    .runOnJS(true)
    .maxDistance(TAP_SLOP)
    .withTestId('read-day')
    .onEnd(({ x }, isTap) => {
      const next = dayAt(x, plot);
      if (isTap) show(next === day ? null : next);
    });
  return {
    day,
    isDragged,
    gesture: Gesture.Race(drag, tap),
    move: (steps: number) => show(Math.min(last, Math.max(0, (day ?? last) + steps))),
  };
}
