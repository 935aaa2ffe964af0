import { ApiError } from './apiError';
import { planTexts } from '@/plan/planTexts';

import { loadErrorMessage } from './loadErrorMessage';

const noNetwork = planTexts.t('trip.network_error');

test.each<[string, unknown, string]>([
  ['a request that was given up', Object.assign(new Error(''), { name: 'AbortError' }), noNetwork],
  ['a request without an answer', new TypeError('Network request failed'), noNetwork],
  ['a refusal', new ApiError('', 403, { error: 'This day is private' }), 'This day is private'],
  ['a plain text', 'boom', 'Not found'],
  ['nothing', null, 'Not found'],
])('a load that failed with %s', (_, error, text) =>
  expect(loadErrorMessage(error, planTexts.t, 'Not found')).toBe(text),
);
