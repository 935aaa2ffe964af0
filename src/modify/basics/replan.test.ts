/*
 * Checks the pure helpers around a change of dates: where the calendar opens, how a refusal is
 * told from other failures, what is sent back, and how the question is worded. It also covers the
 * splitting of marked text into bold and plain parts, which the question's body relies on.
 */
import { seasonName } from '@/trips/words/seasonName';
import { tripTimingTexts } from '@/trips/words/tripTimingTexts';
import { boldParts } from '@/trips/words/boldParts';

import { datesSaveBody, plannedMonthOpenDate, replanProposalOf, replanQuestion } from './replan';

// Today is 10 March 2025. The running month or none opens on today, a later month on its first
// day, and February, being over, on that of 2026.
test.each([
  [3, '2025-03-10'],
  [12, '2025-12-01'],
  [2, '2026-02-01'],
  [null, '2025-03-10'],
])('a plan for month %s opens its calendar on %s', (month, date) => {
  expect(plannedMonthOpenDate(month, new Date(2025, 2, 10))).toBe(date);
});

test('only a refusal with a proposal asks the question', () => {
  const replan = { month: 7 };
  expect(replanProposalOf({ status: 409, data: { code: 'replan_confirm', replan } })).toBe(replan);
  expect(
    replanProposalOf({ status: 409, data: { code: 'replan_confirm', replan: null } }),
  ).toBeNull();
  expect(replanProposalOf({ status: 409, data: { code: 'edited_elsewhere', replan } })).toBeNull();
  expect(replanProposalOf('lost')).toBeNull();
  // The decision itself becomes the name of a field that is set to true.
  expect(datesSaveBody('2026-07-01', '2026-07-05', 'keep_plan')).toEqual({
    user_trip_preference: { from_date: '2026-07-01', to_date: '2026-07-05' },
    season_check: true,
    keep_plan: true,
  });
});

test('the question names what is known', () => {
  const { t } = tripTimingTexts;
  const chosen = { from_date: '2031-07-01', to_date: '2031-07-05' };
  const known = replanQuestion(
    { month: '7', season: 'summer', from_season: 'winter' },
    chosen,
    t,
    'en',
  );
  expect(known.title).toBe('Replan for July?');
  expect(boldParts(known.body).filter(({ bold }) => bold)).toEqual([
    { text: 'summer', bold: true },
    { text: 'winter', bold: true },
  ]);
  // The proposal brought no dates of its own, so the chosen ones are shown.
  expect(known.body).toContain('Jul 1, 2031 – Jul 5, 2031');
  // There is no 13th month, so the title without a month is taken.
  const unknown = replanQuestion({ month: 13, season: 'monsoon' }, {}, t, 'en');
  expect(unknown.title).toBe('Replan for the new dates?');
  expect(seasonName('monsoon', t)).toBe('');
});

test('words are bold between two pairs of stars only', () => {
  expect(boldParts('a **b** c ** d')).toEqual([
    { text: 'a ', bold: false },
    { text: 'b', bold: true },
    { text: ' c ** d', bold: false },
  ]);
  // Nothing stands between these stars, so they remain plain text. An empty string has no parts at
  // all.
  expect([boldParts('****'), boldParts('')]).toEqual([[{ text: '****', bold: false }], []]);
});
