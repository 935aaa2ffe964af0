import { trendPlot } from '@/core/ui/charts/trendPlot';

import { formatChartPrice } from './chartPrice';
import { extremesOf } from './extremes';

test.each([
  ['en', 1234.5, 'EUR', '€1235'],
  ['en', 99.4, 'CHF', '99\u00a0CHF'],
  ['de', 1234.5, 'EUR', '1.235\u00a0€'],
] as const)('in "%s" %d %s is written %s', (locale, price, currency, text) =>
  expect(formatChartPrice(locale, price, currency)).toBe(text),
);

test.each([
  ['the first day of each', [[5, 2, 9, 2, 9, 4]], '1: 2', '2: 9'],
  ['today is no low', [[5, 9, 2]], null, '1: 9'],
  [
    'today of another is no low either',
    [
      [2, 5, 3],
      [8, 2],
    ],
    null,
    '0: 8',
  ],
  ['nothing moved', [[5, 5, 5]], null, null],
  ['no prices', [], null, null],
])('lowest and highest: %s', (_, all, lowest, highest) => {
  const series = all.map((prices, id) => ({
    id,
    color: '',
    points: prices.map((value, i) => ({ day: String(i), value })),
  }));
  const frame = { width: 100, height: 100, start: 0, end: 0, top: 0, bottom: 0 };
  const { low, high } = extremesOf(trendPlot(series, frame).lines);
  const written = [low, high].map((one) => one && `${one.dot.at}: ${one.dot.value}`);
  expect(written).toEqual([lowest, highest]);
});
