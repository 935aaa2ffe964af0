/*
 * Runs trips at different stages through `longPlanProgress` and `longPlanLines` and compares the
 * card's words, then checks which status lines have a closing ellipsis.
 */
import type { Trip, TripSection } from '@/records/trip';

import { longPlanLines, longPlanProgress } from './longPlan';
import { beforeEllipsis } from './NuviLine';
import { nuviTexts } from './nuviTexts';

const chapter = (section_number: number, more: Partial<TripSection> = {}): TripSection => ({
  id: section_number,
  section_number,
  ...more,
});
/**
 * The code under test just looks whether the times are set, so any text will do.
 */
const done = { started_at: 'x', completed_at: 'x' };
const START = 'Starting your plan…';
const BELOW = 'Chapters appear below as they’re ready.';

// Each row has a name, the trip, and the expected line, sub and label. The first lists its
// chapters out of order to prove the sorting; its last day comes from the length, 4 + 3 - 1 = 6.
test.each<[string, Partial<Trip>, string, string, string | undefined]>([
  [
    'the second of five chapters',
    {
      total_sections: 5,
      trip_sections: [
        chapter(3),
        chapter(2, { started_at: 'x', start_day_index: 4, days: 3, region: 'Rome' }),
        chapter(1, done),
      ],
    },
    'Writing chapter 2 of 5…',
    `Days 4–6 · Rome. ${BELOW}`,
    '1 of 5 chapters ready',
  ],
  [
    'a region that is not translated yet',
    {
      trip_sections: [
        chapter(1, {
          start_day_index: 7,
          end_day_index: 7,
          region: 'Rom',
          translation_pending: true,
        }),
      ],
    },
    'Writing chapter 1 of 1…',
    `Day 7. ${BELOW}`,
    '0 of 1 chapters ready',
  ],
  [
    'no chapters yet',
    { total_sections: 4 },
    'Writing chapter 1 of 4…',
    BELOW,
    '0 of 4 chapters ready',
  ],
  ['nothing known', {}, START, BELOW, undefined],
  ['all written', { trip_sections: [chapter(1, done)] }, START, BELOW, undefined],
])('the assistant speaks of %s', (_, trip, line, sub, label) => {
  // Where no chapter is open there is no progress, hence the `undefined` labels.
  const said = longPlanLines(longPlanProgress(trip), nuviTexts.t);
  expect([said.line, said.sub, said.progress?.label]).toEqual([line, sub, label]);
});

test.each([
  ['Planning your trip…', 'Planning your trip'],
  ['Reise wird geplant …', 'Reise wird geplant'],
  ['Planning...  ', 'Planning'],
  ['First… then done', null],
])('finds the moving dots of "%s"', (line, start) => expect(beforeEllipsis(line)).toBe(start));
