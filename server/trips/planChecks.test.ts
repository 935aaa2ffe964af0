import type { DayItinerary } from '../../src/records/trip';
import { planTrip } from '../planner/planTrip';
import { planChecks } from './planChecks';

test.each([
  ['3 days in Lisbon', 'checks_fit order_good pins_ok -'],
  ['Lisbon\nDay 1: Belém Tower, MAAT\nDay 2: fly home', 'left_as_written order_kept pins_ok -'],
  [
    'Rome\nDay 1: hotel Foo, Bar Basso\nDay 2: home',
    'left_as_written order_kept hotels_text stops_text -',
  ],
  ['a day in Ljubljana', '- - - -'],
])('the checks of "%s" tell what was checked', (query, codes) => {
  const result = planTrip({ query, focusTags: [], today: '2027-03-10' });
  if ('refused' in result) throw new Error(result.refused.failure_reason);
  const { chapters, asWritten } = result.planned;
  const days = chapters.flatMap((chapter) => chapter.days) as unknown as DayItinerary[];
  const said = planChecks(days, asWritten).flatMap(({ items, skipped }) =>
    skipped ? ['-'] : items.map(({ code }) => code),
  );
  expect(said.join(' ')).toBe(codes);
});
