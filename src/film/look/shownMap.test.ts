/*
 * Checks which map a film gets from a chosen style and the list of known ones, and when a missing
 * size is reported as failed.
 */
import type { StyledMap } from '@/records/styledMap';

import { shownMap } from './shownMap';

const map = (id: number, rest: Partial<StyledMap> = {}): StyledMap => ({
  id,
  style: 'anime',
  status: 'completed',
  aspect_ratio: 'portrait',
  image_url: `/${id}`,
  ...rest,
});
const phone = { width: 390, height: 844 };

test.each([
  ['what fits the stage', [map(1), map(2, { aspect_ratio: 'landscape' })], 1, null],
  ['the choice, until a list is here', [], 9, null],
  ['the choice, while its style is painted anew', [map(1, { status: 'pending' })], 9, null],
  [
    'the next best without a word, where what fits has failed',
    [map(1, { status: 'failed', image_url: null }), map(2, { aspect_ratio: 'cinematic' })],
    2,
    null,
  ],
  [
    'the choice, and which size is missing, where none was finished',
    [map(1, { status: 'failed', image_url: null })],
    9,
    'portrait',
  ],
])('a film shows %s', (_, known, id, failed) => {
  // The choice has id 9 and is never in the list, so a 9 means falling back on it. Map 5 is
  // finished but of another style, and must not win in any row.
  const shown = shownMap(map(9), [map(5, { style: 'vintage' }), ...known], phone);
  expect([shown.map?.id, shown.failed?.ratio ?? null]).toEqual([id, failed]);
});
