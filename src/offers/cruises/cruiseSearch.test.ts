/*
 * Checks the step from a search form to the path asked of the backend, and from a scrape's status
 * to what is shown and whether to go on asking. The cases are tables over pure functions, so no
 * request is made and time is passed in as a number. Names of cruise lines are checked last.
 */
import type { CruiseScrape, CruiseSailing } from '@/records/cruiseSailing';

import { joinNames, liveLineNames, searchLineNames } from './cruiseLines';
import { cruiseSearchPath } from './cruiseSearch';
import { cruiseSearchState, SCRAPE_POLL_MAX_MS, scrapeToFollow } from './scrapes';

const form = {
  start_date: '2025-03-01',
  end_date: '2025-03-31',
  min_duration: '3',
  max_duration: '9',
  selected_destinations: [] as string[],
};
const window = '/cruise_sailings?start_date=2025-03-01&end_date=2025-03-31';
/**
 * Left out as soon as a row changes a duration: an empty text parses to NaN, and that parameter is
 * dropped.
 */
const nights = '&min_nights=3&max_nights=9';

// Of the regions 9, 2, 7 and 9, the second has no code and the last repeats the first, which
// leaves CARIB and BAHAM in the order chosen. Region 2 alone gives null, not a search everywhere.
test.each([
  [{}, window + nights],
  [{ max_duration: '' }, `${window}&min_nights=3`],
  [
    { selected_destinations: ['9', '2', '7', '9'] },
    `${window}${nights}&destination_codes%5B%5D=CARIB&destination_codes%5B%5D=BAHAM`,
  ],
  [{ selected_destinations: ['2'] }, null],
  [{ end_date: '' }, null],
])('a form with %o asks %s', (change, path) => {
  expect(cruiseSearchPath({ ...form, ...change })).toBe(path);
  // `path &&` keeps null as it is: a retry doesn't make an incomplete form searchable.
  expect(cruiseSearchPath({ ...form, ...change }, true)).toBe(path && `${path}&retry=1`);
});

const sailing = { sailing_id: 'ncl:7', ship_name: 'Norwegian Encore' } satisfies CruiseSailing;

// The third value is newer than the scrape's own status and wins over it. Failure is told only
// when there are no sailings to show.
test.each([
  ['running', [], null, 'first_load'],
  ['running', [sailing], null, 'refreshing'],
  ['running', [], 'succeeded', 'results'],
  ['failed', [], null, 'failed'],
  ['failed', [sailing], null, 'results'],
  ['succeeded', [], null, 'results'],
] as const)('a scrape that is %s, with %j and since then %s: %s', (status, sailings, now, state) =>
  expect(
    cruiseSearchState({ enabled: true, sailings: [...sailings], scrape: { id: 1, status } }, now),
  ).toBe(state),
);

const running: CruiseScrape = { id: 12, status: 'running' };

// The limit counts as too long: from 0 exactly 180,000 ms have passed, from 1 only 179,999. Ids
// are compared as texts, so '12' ends the scrape 12.
test.each([
  ['one that runs', running, {}, true],
  ['one that has ended', { ...running, status: 'succeeded' }, {}, false],
  ['one that has just ended, told late', running, { finishedId: '12' }, false],
  ['one for almost too long', running, { firstPollAt: 1 }, true],
  ['one for too long', running, { firstPollAt: 0 }, false],
] as const)('whether %s is followed', (_, scrape, follow, isFollowed) =>
  expect(!!scrapeToFollow({ scrape }, { now: SCRAPE_POLL_MAX_MS, ...follow })).toBe(isFollowed),
);

test('lines are named once, by the answer, by its sailings or as usual', () => {
  const lines = [
    { line: 'ncl', name: '' },
    { line: 'x', name: 'Norwegian' },
    { line: 'princess', name: '' },
  ];
  expect(joinNames(liveLineNames({ cruise: { live_lines: lines } }))).toBe('Norwegian, Princess');
  expect(searchLineNames({ sailings: [sailing] })).toEqual(['Norwegian']);
  expect(searchLineNames(null)).toEqual(['Royal Caribbean']);
});
