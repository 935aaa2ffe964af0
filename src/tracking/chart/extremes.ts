import type { TrendDot, TrendLine } from '@/core/ui/charts/trendPlot';

type Extreme = { line: TrendLine; dot: TrendDot } | null;

/** The first day of the lowest and of the highest price, unless a price is there right now. */
export function extremesOf(lines: TrendLine[]): { low: Extreme; high: Extreme } {
  const all = lines.flatMap((line) => line.dots.map((dot) => ({ line, dot })));
  const now = new Set(lines.map(({ dots }) => dots.at(-1)?.value));
  const first = (isBetter: (value: number, than: number) => boolean): Extreme => {
    const [start, ...others] = all;
    if (!start) return null;
    const best = others.reduce(
      (best, one) => (isBetter(one.dot.value, best.dot.value) ? one : best),
      start,
    );
    return now.has(best.dot.value) ? null : best;
  };
  return { low: first((value, than) => value < than), high: first((value, than) => value > than) };
}
