/*
 * Checks which date is searched for and how pages of activities are put together. The paging cases
 * run the real list against scripted answers, then compare both the items kept and the start
 * values asked for.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';

import { activitiesFor, activitySearchDateForDay } from './activitySearch';

// Today is 2027-03-01 throughout. The third day without a date gives 7 + 3 - 1 = 9 days later, the
// 10th. Exactly one year ahead is still allowed, one day more is not.
test.each([
  ['a day to come', '2027-05-12', 3, '2027-05-12'],
  ['today', '2027-03-01', 1, '2027-03-01'],
  ['a day that is over', '2027-02-26', 1, '2027-03-02'],
  ['a year ahead', '2028-03-01', 1, '2028-03-01'],
  ['more than a year ahead', '2028-03-02', 1, null],
  ['the first day of a trip without dates', null, 1, '2027-03-08'],
  ['its third day', null, 3, '2027-03-10'],
])('the date to search for on %s', (_, date, dayNumber, expected) => {
  expect(activitySearchDateForDay(date, dayNumber, '2027-03-01')).toBe(expected);
});

const question = {
  location: 'Belém Tower',
  position: { latitude: 38.69, longitude: -9.21 },
  date: '2027-05-12',
  locale: 'en',
  campaign: '',
} as const;
/**
 * Both ends count: page(8, 17) holds ten activities. Without a total, only the length of a page
 * tells whether another follows.
 */
const page = (from: number, to: number, total_count?: number) =>
  [
    200,
    {
      activities: Array.from({ length: to - from + 1 }, (_, i) => ({
        id: from + i,
        title: 'Tour',
      })),
      total_count,
    },
  ] as const;

// In the last case ids 8 to 10 come twice and are dropped, so 10 + 7 + 8 makes 25. The next start
// is still 21, since it counts what was received, not what was kept.
test.each([
  ['as many as the partner counts', [page(1, 10, 25), page(11, 20, 25), page(21, 25, 25)], 25],
  ['until a page is short', [page(1, 10), page(11, 13)], 13],
  ['until a page fails', [page(1, 10, 25), [500] as const], 10],
  ['each once, though the pages have moved', [page(1, 10, 25), page(8, 17, 25), page(18, 25)], 25],
])('pages come %s', async (_, answers, expected) => {
  jest.spyOn(console, 'warn').mockImplementation();
  const { calls } = scriptBackend({ 'GET /activities/search': [...answers] });
  const list = activitiesFor(question);
  // Calls are doubled on purpose: two at once may ask for a page only once. Four rounds are more
  // than any case needs, which shows that nothing is asked after the end or a failure.
  await Promise.all([list.begin(), list.begin()]);
  for (let i = 0; i < 4; i++) await Promise.all([list.grow(), list.grow()]);
  expect(list.getState().items).toHaveLength(expected);
  expect(calls.map(({ url }) => url.searchParams.get('start'))).toEqual(
    ['1', '11', '21'].slice(0, answers.length),
  );
});
