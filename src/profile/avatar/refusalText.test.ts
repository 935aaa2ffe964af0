/*
 * Pins which words a refused upload shows: the daily limit's own sentence, the joined errors, the
 * single error when that list is empty, or the general failure text.
 */
import { refusalText } from './avatarApi';

const FAILED = 'Failed to upload avatar. Please try again.';

test.each([
  [
    { rate_limited: true, rate_limit_type: 'daily', rate_limit_value: 3, error: 'x' },
    'Daily upload limit reached (3 per day). Please try again tomorrow.',
  ],
  [{ rate_limited: true, errors: ['Too dark', 'Too small'] }, 'Too dark, Too small'],
  [{ rate_limited: true, rate_limit_type: 'yearly', error: 'Next year' }, 'Next year'],
  [{ errors: [], error: 'No face' }, 'No face'],
  [{}, FAILED],
])('%j says %s', (answer, text) => expect(refusalText(answer)).toBe(text));
