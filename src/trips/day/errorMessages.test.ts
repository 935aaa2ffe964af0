/*
 * Checks which text a person reads when a day fails to load or an import is refused. Both tables
 * pass the lookup functions of planTexts and importErrorTexts, so a reworded row there can fail
 * them.
 */
import { ApiError } from '@/core/client/apiError';
import { planTexts } from '@/trips/plan/planTexts';

import { importErrorMessage } from './importErrorMessage';
import { importErrorTexts } from './importErrorTexts';
import { loadErrorMessage } from './loadErrorMessage';

const noNetwork = planTexts.t('trip.network_error');

test.each<[string, unknown, string]>([
  ['a request that was given up', Object.assign(new Error(''), { name: 'AbortError' }), noNetwork],
  ['a request without an answer', new TypeError('Network request failed'), noNetwork],
  ['a refusal', new ApiError('This day is private', 403), 'This day is private'],
  ['a plain text', 'boom', 'Not found'],
  ['nothing', null, 'Not found'],
])('a load that failed with %s', (_, error, text) =>
  expect(loadErrorMessage(error, planTexts.t, 'Not found')).toBe(text),
);

// A category without a row, such as poetry, falls back to the text for the code. A code without a
// row falls back to the backend's message, and without that to the general text.
test.each<[object | null, RegExp]>([
  [{ error_code: 'not_travel_content', category: 'recipe' }, /recipe/],
  [{ error_code: 'not_travel_content', category: 'poetry' }, /^This doesn't look like travel/],
  [{ error_code: 'security_threat', message: 'x' }, /ninja/],
  [{ error_code: 'constructor', message: 'Too long' }, /^Too long$/],
  [{ error_code: 'unheard_of', message: '' }, /^An unexpected error/],
  [null, /^An unexpected error/],
])('an import refused with %j', (error, text) =>
  expect(importErrorMessage(error, importErrorTexts.t)).toMatch(text),
);
