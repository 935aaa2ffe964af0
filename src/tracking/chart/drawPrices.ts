import { type ChartWord, keepInside, spreadOut, wordsWidth } from '@/core/ui/charts/chartWords';
import type { TrendLine, TrendPlot } from '@/core/ui/charts/trendPlot';
import { circle } from '@/core/ui/circle';
import type { Palette } from '@/core/ui/themeColors';
import type { Shape } from '@/platform/drawing/drawing.types';

import { extremesOf } from './extremes';

interface Drawn {
  shapes: Shape[];
  words: ChartWord[];
}

interface Look {
  colors: Palette;
  formatPrice: (price: number) => string;
  average: { price: number; text: string } | false;
  /** The highest and the lowest price. */
  marksExtremes: boolean;
}

const NOW_GAP = 9;
const NOW_LINE = 13;

/** Under the lines, for the lowest price; and for what the average is. */
export const roomBelow = (hasAverage: boolean): number => (hasAverage ? 40 : 22);

/** What the prices of today need beside the lines. */
export const roomForNow = (texts: string[]): number =>
  Math.max(40, Math.ceil(Math.max(0, ...texts.map((text) => wordsWidth(text)))) + 14);

function drawLine({ color, path, dots, strong }: TrendLine, ground: string): Shape[] {
  const now = dots.at(-1)!;
  const line = { path, stroke: color };
  if (!strong)
    return [
      { ...line, strokeWidth: 2 },
      { path: circle(now.x, now.y, 4), fill: color, stroke: ground, strokeWidth: 1.5 },
    ];
  return [
    { ...line, strokeWidth: 12, opacity: 0.2 },
    { ...line, strokeWidth: 5 },
    { path: circle(now.x, now.y, 6), fill: ground, stroke: color, strokeWidth: 3 },
  ];
}

function markExtremes({ lines, width }: TrendPlot, { colors, formatPrice }: Look): Drawn {
  const { low, high } = extremesOf(lines);
  const marked = [high && { ...high, below: -8 }, low && { ...low, below: 15 }].filter(
    (extreme) => extreme !== null,
  );
  return {
    shapes: marked.map(({ line, dot }) => ({
      path: circle(dot.x, dot.y, 3.5),
      fill: line.color,
    })),
    words: marked.map(({ dot: { x, y, value }, below }) => {
      const text = formatPrice(value);
      const look = { align: 'center', bold: true, color: colors.textSecondary } as const;
      return { text, x: keepInside(x, text, width), baseline: y + below, ...look };
    }),
  };
}

/** What each costs now, beside the end of its line. */
function writeNow({ lines, height }: TrendPlot, { formatPrice }: Look): ChartWord[] {
  const ends = lines.map(({ dots }) => dots.at(-1)!);
  const beside = ends.map(({ y }) => y + 3);
  const baselines = spreadOut(beside, NOW_LINE, height - 3);
  return lines.map(({ color, ink = color }, i) => ({
    text: formatPrice(ends[i].value),
    x: ends[i].x + NOW_GAP,
    baseline: baselines[i],
    bold: true,
    color: ink,
  }));
}

/** The words stand under the chart, after a piece of the line: prices cross it everywhere else. */
function drawAverage(plot: TrendPlot, { colors, average }: Look): Drawn {
  if (!average) return { shapes: [], words: [] };
  const { start, right, height, yOf } = plot;
  const line = { stroke: colors.textMuted, strokeWidth: 1, dash: [4, 4] };
  const word = { x: start + 26, baseline: height - 2, size: 11, color: colors.textSecondary };
  return {
    shapes: [
      { path: `M${start},${yOf(average.price)}H${right}`, ...line },
      { path: `M${start},${height - 6}h20`, ...line },
    ],
    words: [{ text: average.text, ...word }],
  };
}

/** Lines of prices, those to be booked now above the others. */
export function drawPrices(plot: TrendPlot, look: Look): Drawn {
  const average = drawAverage(plot, look);
  const extremes = look.marksExtremes ? markExtremes(plot, look) : null;
  const order = [...plot.lines].sort((a, b) => Number(!!a.strong) - Number(!!b.strong));
  return {
    shapes: [
      ...average.shapes,
      ...order.flatMap((line) => drawLine(line, look.colors.cardBackground)),
      ...(extremes?.shapes ?? []),
    ],
    words: [...average.words, ...(extremes?.words ?? []), ...writeNow(plot, look)],
  };
}
