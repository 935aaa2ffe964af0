/*
 * Pins down which of three reasons a failed load gets, from the error and from whether the phone
 * is online.
 */
import { ApiError } from '@/core/client/apiError';
import { NetworkTimeoutError } from '@/core/client/networkErrors';

import { loadFailureReason } from './loadFailureReason';

const signInPage = Object.assign(new ApiError('Expected JSON', 200), {
  ...({ redirected: true, nonJson: true } as const),
});

// Being offline outranks any status, so the 500 in the last row still gives 'offline'.
test.each([
  [new ApiError('', 403), true, 'auth'],
  [signInPage, true, 'auth'],
  [new NetworkTimeoutError('', 30_000), true, 'offline'],
  [new ApiError('Network error', 502), true, 'server'],
  [new ApiError('', 500), false, 'offline'],
])('%s while online is %s: %s', (error, online, reason) => {
  expect(loadFailureReason(error, { online })).toBe(reason);
});
