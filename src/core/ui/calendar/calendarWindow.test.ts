/*
 * Checks which months the calendar window spans and where it opens.
 */
import { calendarWindow } from './calendarWindow';

const TODAY = '2025-03-10';

// The last two numbers count months before and after the opening one: June opens with March to May
// before it and nine after.
test.each([
  ['nothing chosen', TODAY, '', '2025-3', 0, 12],
  ['a day to come', TODAY, '2025-06-20', '2025-6', 3, 9],
  ['a day beyond the year', TODAY, '2026-08-01', '2026-8', 17, 0],
  ['a day that has passed', TODAY, '2025-01-15', '2025-3', 0, 12],
  ['any day may be chosen', null, '2024-11-02', '2024-11', 0, 16],
])('%s', (_, earliest, selected, opensOn, before, after) => {
  const { months, opensAt } = calendarWindow({ today: TODAY, earliest, selected });
  const { year, month } = months[opensAt];
  expect([`${year}-${month + 1}`, opensAt, months.length - opensAt - 1]).toEqual([
    opensOn,
    before,
    after,
  ]);
});
