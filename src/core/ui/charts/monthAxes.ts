import { dateFormat } from '@/core/texts/format';
import type { Shape } from '@/platform/drawing/drawing.types';

import { circle } from '../circle';
import type { ChartWord } from './chartWords';
import type { TrendPlot } from './trendPlot';

/** Narrower than this, the words under two neighbours would touch. */
const TICK_ROOM = 26;
const SIZE = 9;

interface Look {
  line: string;
  ink: string;
  months: string[];
  most: number;
  xLabel: string;
  yLabel: string;
}

/** Trends over an axis of months, from zero up. */
export function drawOverMonths(
  { lines, days, start, right, top, base, xOf }: TrendPlot,
  { line: stroke, ink: color, months, most, xLabel, yLabel }: Look,
): { shapes: Shape[]; words: ChartWord[] } {
  const last = days.length - 1;
  const every = Math.ceil((TICK_ROOM * last) / (right - start)) || 1;
  const word = { color, size: SIZE };
  return {
    shapes: [
      { path: `M${start},${top}V${base}H${right}`, stroke, strokeWidth: 1 },
      ...lines.map(({ path, color: ink }) => ({ path, stroke: ink, strokeWidth: 2 })),
      ...lines.flatMap(({ dots, color: fill }) =>
        dots.map(({ at, x, y }) => ({ path: circle(x, y, at === last ? 2.6 : 1.6), fill })),
      ),
    ],
    words: [
      { ...word, text: yLabel, x: 0, baseline: top - 9, bold: true },
      { ...word, text: xLabel, x: xOf(last / 2), align: 'center', baseline: base + 26, bold: true },
      { ...word, text: String(most), x: start - 5, align: 'end', baseline: top + 3 },
      { ...word, text: '0', x: start - 5, align: 'end', baseline: base },
      // From the newest on, which is never left out.
      ...months.flatMap((text, i): ChartWord[] =>
        (last - i) % every
          ? []
          : [{ ...word, text, x: xOf(i), align: 'center', baseline: base + 13 }],
      ),
    ],
  };
}

/** "2024-03" as "Mar"; any other label as it stands. */
export function formatMonth(label: string | number, locale: string): string {
  const month = Number(/^\d{4}-(\d{2})$/.exec(String(label))?.[1]);
  if (!(month >= 1 && month <= 12)) return String(label);
  return dateFormat(locale, { month: 'short' }).format(Date.UTC(2020, month - 1));
}
