/*
 * Checks how a cost range for one traveller is found: values for each as they stand, else totals
 * divided by the heads, else null.
 */
import { perPersonRange } from './perPersonRange';

/**
 * Three heads: 1000 / 3 gives 333 and 2001 / 3 gives 667. The values for each stay undivided and
 * unrounded.
 */
const family = { adults: 2, children: 1 };

test.each([
  ['values for each', { per_person_low: 100.4, per_person_high: 199.5 }, family, [100.4, 199.5]],
  ['older totals', { total_cost_low: 1000, total_cost_high: 2001 }, family, [333, 667]],
  [
    'travellers of its own',
    { total_low: 0, total_high: 900, travelers: { adults: '3' } },
    family,
    [0, 300],
  ],
  ['nobody counted', { total_low: 90, total_high: 90 }, { adults: 0, children: 0 }, [90, 90]],
  ['no count at all', { total_low: 90, total_high: 90 }, null, [45, 45]],
  ['half a range', { total_low: 90, per_person_high: 3 }, family, null],
  ['no estimate', null, family, null],
])('the cost for each traveller, from %s', (_, estimate, travelers, range) => {
  // A null row passes through `&&`, so it expects null itself.
  expect(perPersonRange(estimate, travelers)).toEqual(range && { low: range[0], high: range[1] });
});
