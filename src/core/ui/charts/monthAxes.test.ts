import { drawOverMonths, formatMonth } from './monthAxes';
import { trendPlot } from './trendPlot';

test('a year has room for every other month, the newest among them', () => {
  const months = Array.from({ length: 12 }, (_, i) => `m${i}`);
  const points = months.map((day, value) => ({ day, value }));
  const frame = { width: 230, height: 136, start: 38, end: 14, top: 22, bottom: 34 };
  const plot = trendPlot([{ id: 0, color: 'red', points }], frame);
  const look = { line: '', ink: '', months, most: 11, xLabel: 'Date', yLabel: 'Cases' };
  const words = drawOverMonths(plot, look).words.map(({ text }) => text);
  expect(words.filter((word) => months.includes(word))).toEqual([
    ...['m1', 'm3', 'm5', 'm7', 'm9', 'm11'],
  ]);
});

test.each([
  ['2024-03', 'Mar'],
  ['2024-13', '2024-13'],
  ['Q1', 'Q1'],
  [5, '5'],
])('%s is written %s', (label, month) => expect(formatMonth(label, 'en')).toBe(month));
