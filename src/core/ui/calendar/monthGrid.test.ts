import { monthGrid, movedBy } from './monthGrid';

test('a month begins under its weekday, wherever the week begins', () => {
  const july = { year: 2025, month: 6 };
  const starts = (['en', 'de', 'ar'] as const).map((locale) =>
    monthGrid(july, locale)[0].indexOf('2025-07-01'),
  );
  expect(starts).toEqual([2, 1, 3]);
  const days = monthGrid({ year: 2024, month: 1 }, 'en').flat().filter(Boolean);
  expect([days[0], days.at(-1), days.length]).toEqual(['2024-02-01', '2024-02-29', 29]);
});

test.each([
  [1, { year: 2026, month: 0 }],
  [-12, { year: 2024, month: 11 }],
  [-13, { year: 2024, month: 10 }],
])('%i months from December 2025', (months, to) => {
  expect(movedBy({ year: 2025, month: 11 }, months)).toEqual(to);
});
