import { dateFormat } from '@/core/texts/format';
import type { TrendPoint } from '@/records/tripReports';

/** Around the plot there is room for what is written on its axes. */
const MARGIN = { start: 38, top: 10, end: 10, bottom: 34 };

/** Narrower than this, the words under two neighbours would touch. */
const TICK_ROOM = 26;

const numberOf = ({ value }: TrendPoint): number => Number(value) || 0;

/** Where a trend runs within a drawing of the given size. Nothing without points. */
export function trendPlot(points: TrendPoint[], width = 230, height = 124) {
  if (!points.length) return null;
  const [plotWidth, plotHeight] = [
    width - MARGIN.start - MARGIN.end,
    height - MARGIN.top - MARGIN.bottom,
  ];
  const base = MARGIN.top + plotHeight;
  const most = Math.max(1, ...points.map(numberOf));
  const gap = plotWidth / (points.length - 1 || 1);
  const every = Math.ceil(TICK_ROOM / gap);
  const dots = points.map((point, i) => ({
    x: MARGIN.start + (points.length > 1 ? i * gap : plotWidth / 2),
    y: base - (Math.max(0, numberOf(point)) / most) * plotHeight,
    // From the newest on, which is never left out.
    label: (points.length - 1 - i) % every ? null : (point.label ?? ''),
  }));
  return {
    width,
    height,
    start: MARGIN.start,
    top: MARGIN.top,
    base,
    end: MARGIN.start + plotWidth,
    most,
    dots,
    line: dots.map(({ x, y }, i) => `${i ? 'L' : 'M'}${x.toFixed(1)},${y.toFixed(1)}`).join(' '),
  };
}

/** "2024-03" as "Mar"; any other label as it stands. */
export function formatTick(label: string | number, locale: string): string {
  const month = Number(/^\d{4}-(\d{2})$/.exec(String(label))?.[1]);
  if (!(month >= 1 && month <= 12)) return String(label);
  return dateFormat(locale, { month: 'short' }).format(Date.UTC(2020, month - 1));
}
