import { Told } from '@/core/client/failure';
import { ApiError } from '@/core/client/apiError';

import { importFailureText } from './importFailure';

const refused = (status: number, data: unknown) => new ApiError('refused', status, data);
const notTravel = (category?: string) =>
  refused(422, { error_code: 'not_travel_content', category, error: 'No' });

test.each<[string, unknown, RegExp]>([
  ['a recipe', notTravel('recipe'), /^This appears to be a recipe or cooking content/],
  ['a category that is new', notTravel('poetry'), /^This doesn’t look like travel content/],
  ['a code that is new', refused(422, { error_code: 'x', error: 'Server says' }), /^Server says$/],
  ['a code that is new, without words', refused(422, { error_code: 'x' }), /^An unexpected error/],
  ['a refusal without a code', refused(422, { error: 'Not a link' }), /^Not a link$/],
  ['too many requests', refused(429, { error: 'x', retry_after: 90 }), /^Our AI is doing yoga/],
  [
    'a plan that failed',
    Object.assign(new Told('Reason'), { error_code: 'planning_failed' }),
    /^Our AI couldn’t finish/,
  ],
  [
    'a plan that failed for a reason that is new',
    Object.assign(new Told('No such town'), { error_code: 'x' }),
    /^No such town$/,
  ],
  ['a plan that failed without a code', new Told('No such place'), /^No such place$/],
  ['no answer', new TypeError('Failed to fetch'), /^Network connection failed/],
  ['a broken server', refused(503, { error: 'upstream' }), /^Velmora isn’t working/],
  ['a refusal without words', refused(422, null), /^An unexpected error/],
])('%s', (_, error, text) => {
  expect(importFailureText(error, 'en', () => 0.99)).toMatch(text);
});
