import { Told } from '@/core/client/failure';
import { ApiError } from '@/core/client/apiError';

import { isAboutRequest, plannerFailureOf, plannerFailureText } from './plannerFailure';
import { planTexts } from './planTexts';

const refused = (status: number, data: unknown = null) => new ApiError('refused', status, data);
const general = planTexts.t('trip.planning_error');

test.each([
  ['no answer', new TypeError('Failed to fetch'), planTexts.t('trip.network_error')],
  [
    'a plan that failed, whatever it says about a network',
    new Error('No rail network there'),
    general,
  ],
  ['a limit', refused(422, { upgrade_required: true, error: 'Ten trips' }), 'Ten trips'],
  ['a limit without words', refused(422, { upgrade_required: true }), general],
  ['a request that makes no sense', refused(422, { error: 'Where?' }), 'Where?'],
  ['an empty refusal', refused(422), general],
  [
    'a wait with words',
    refused(429, { error: 'Slow down.', retry_after: '90' }),
    'Slow down. Please try again in 2 minute(s).',
  ],
  ['a wait of unknown length', refused(429, {}), 'Please try again in 1 minute(s).'],
  ['a wait without a body', refused(429), 'Too many requests. Please try again later.'],
  ['a broken server', refused(500, { error: 'stack trace' }), general],
])('%s', (_, error, text) => {
  expect(plannerFailureText(plannerFailureOf(error), planTexts.t)).toBe(text);
});

const tooLong = { error_code: 'day_limit_exceeded', error: 'Too long' };
test.each<[string, unknown, string]>([
  ['an account that may not plan', refused(403, { error: 'Ten trips' }), 'Ten trips'],
  ['more days than it may plan', refused(422, tooLong), 'Too long'],
  ['the same, found out later', Object.assign(new Told('Too long'), tooLong), 'Too long'],
])('a limit that an account lifts: %s', (_, error, message) => {
  expect(plannerFailureOf(error)).toEqual({ kind: 'upgrade_required', message });
});

test.each([
  ['a text that is no trip', refused(422, { error: 'Where?' }), true],
  [
    'the same, found out later',
    Object.assign(new Error('No trip'), { error_code: 'not_travel_content' }),
    true,
  ],
  ['a plan that failed', new Error('Out of luck'), false],
  ['a limit', refused(422, { upgrade_required: true, error: 'Ten trips' }), false],
])('whether the request has to be written anew: %s', (_, error, expected) => {
  expect(isAboutRequest(plannerFailureOf(error))).toBe(expected);
});
