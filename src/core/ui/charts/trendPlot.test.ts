import { formatTick, trendPlot } from './trendPlot';

test.each([
  [[0, 10], 'M38.0,90.0 L220.0,10.0'],
  [[5], 'M129.0,10.0'],
  [[3, -2, '6'], 'M38.0,50.0 L129.0,90.0 L220.0,10.0'],
  [[0, 'none'], 'M38.0,90.0 L220.0,90.0'],
])('the line of %j', (values, line) => {
  expect(trendPlot(values.map((value) => ({ value })))?.line).toBe(line);
});

test('a year has room for every other month, the newest among them', () => {
  const year = Array.from({ length: 12 }, (_, i) => ({ label: i, value: i }));
  const labels = trendPlot(year)?.dots.map(({ label }) => label);
  expect(labels?.filter((label) => label !== null)).toEqual([1, 3, 5, 7, 9, 11]);
  expect(['2024-03', '2024-13', 'Q1', 5].map((label) => formatTick(label, 'en'))).toEqual([
    'Mar',
    '2024-13',
    'Q1',
    '5',
  ]);
});
