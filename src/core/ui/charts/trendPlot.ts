export interface TrendSeries {
  id: number | string;
  /** What it is a trend of, read out where there are several. */
  label?: string;
  color: string;
  /** Of words about it, where its colour is too light for them. */
  ink?: string;
  points: { day: string; value: number }[];
  /** Drawn thicker, above the others. */
  strong?: boolean;
}

/** The drawing, and what it leaves free around its lines. */
export interface TrendFrame {
  width: number;
  height: number;
  start: number;
  end: number;
  top: number;
  bottom: number;
}

export interface TrendDot {
  /** Counted along the days. */
  at: number;
  x: number;
  y: number;
  value: number;
}

export type TrendLine = Omit<TrendSeries, 'points'> & { dots: TrendDot[]; path: string };

export type TrendPlot = ReturnType<typeof trendPlot>;

/**
 * Where trends run over the days that any of them knows. Days stand at equal distances, whatever
 * time lies between them.
 */
export function trendPlot(
  series: TrendSeries[],
  frame: TrendFrame,
  scale?: readonly [least: number, most: number],
) {
  const known = series.filter(({ points }) => points.length);
  const [only] = known;
  // One trend keeps the order it comes in, as its days may be any words.
  const days =
    only && known.length === 1
      ? only.points.map(({ day }) => day)
      : [...new Set(known.flatMap(({ points }) => points.map(({ day }) => day)))].sort();
  const places = new Map(days.map((day, i) => [day, i]));
  const values = known.flatMap(({ points }) => points.map(({ value }) => value));
  const [least, most] = scale ?? [Math.min(...values), Math.max(...values)];

  const right = Math.max(frame.start + 1, frame.width - frame.end);
  const base = frame.height - frame.bottom;
  const room = base - frame.top;
  const xOf = (at: number) =>
    frame.start + (right - frame.start) * (days.length > 1 ? at / (days.length - 1) : 0.5);
  const yOf = (value: number) =>
    base - room * (most > least ? (value - least) / (most - least) : 0.5);
  return {
    ...frame,
    days,
    right,
    base,
    xOf,
    yOf,
    lines: known.map(({ points, ...line }): TrendLine => {
      const dots = points.map(({ day, value }, i) => {
        const at = known.length > 1 ? places.get(day)! : i;
        return { at, x: xOf(at), y: yOf(value), value };
      });
      return { ...line, dots, path: pathThrough(dots) };
    }),
  };
}

const pathThrough = (dots: TrendDot[]): string =>
  dots.map(({ x, y }, i) => `${i ? 'L' : 'M'}${x.toFixed(1)},${y.toFixed(1)}`).join(' ');

/** The day under a finger. Beside the lines it is the first or the last one. */
export function dayAt(x: number, { days, start, right }: TrendPlot): number {
  const last = days.length - 1;
  return Math.min(last, Math.max(0, Math.round(((x - start) / (right - start)) * last)));
}

/** What each trend says of a day. Null where it says nothing. */
export function valuesOn(at: number, { lines }: TrendPlot) {
  const dots = lines.map((line) => line.dots.find((dot) => dot.at === at) ?? null);
  const values = dots.flatMap((dot) => dot?.value ?? []);
  const least = values.length > 1 ? Math.min(...values) : null;
  return lines.map(({ id, label, color }, i) => {
    const dot = dots[i] ?? null;
    return { id, label, color, dot, isLeast: dot !== null && dot.value === least };
  });
}
