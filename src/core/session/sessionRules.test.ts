/*
 * Checks the session rules as pure functions of plain values, without a store, a backend or mocks.
 * The tables follow a refused call through its two decisions: what the refusal asks for, then who
 * is shown once a renewal was tried. The last tests read a provider's sign-in answer, first for
 * the token and user, then for what to tell the traveller.
 */
import type { User } from '@/records/user';

import { afterRefusal, afterRenewal, noticesOf, type Renewal, signedInBy } from './sessionRules';

const ann: User = { id: 1 };
const guest: User = { id: 7, anonymous: true };
const needsAccount = { requires_account: true };

// The session holds 'old' in each row, so a report with 'former' or null is not about it and asks
// for nothing, whatever its status.
test.each([
  ['an expired token', 401, null, 'old', false, 'freshToken'],
  ['a guest who needs an account', 403, needsAccount, 'old', false, 'account'],
  ['a guest at a limit that an account lifts', 422, needsAccount, 'old', false, 'account'],
  ['somebody signed out who needs one', 403, needsAccount, null, false, 'nothing'],
  ['a former token', 401, null, 'former', false, 'nothing'],
  ['a session that is about to end', 401, null, 'old', true, 'nothing'],
] as const)('a refusal of %s', (_, status, data, token, changing, expected) => {
  const report = { status, data, token, message: '' };
  expect(afterRefusal(report, { token: 'old', user: ann, changing })).toBe(expected);
});

// With nobody signed in, the null token equals the present one, so the report still counts. The
// 401 finds no token to renew and ends in 'nothing'.
test('a refusal of a call that nobody signed asks for an account, or for nothing', () => {
  const out = { token: null, user: null, changing: false };
  const report = { status: 403, data: needsAccount, token: null, message: '' };
  expect(afterRefusal(report, out)).toBe('account');
  expect(afterRefusal({ ...report, status: 401, data: null }, out)).toBe('nothing');
});

const fresh = { token: 'fresh', user: guest };
test.each<[string, User, Renewal, ReturnType<typeof afterRenewal>]>([
  ['a guest goes on', guest, fresh, { next: fresh, tell: false }],
  ['a guest whose user is not sent', guest, { token: 'fresh' }, { next: fresh, tell: false }],
  ['a guest who cannot be renewed just now', guest, 'failed', 'asBefore'],
  ['a guest whose account is gone', guest, null, { next: null, tell: true }],
  ['an account gives way to the guest', ann, fresh, { next: fresh, tell: true }],
  ['an account never lends its user', ann, { token: 'fresh' }, { next: null, tell: true }],
  ['an account without a guest', ann, null, { next: null, tell: true }],
  ['an account without a network', ann, 'failed', { next: null, tell: true }],
])('after a refused token: %s', (_, user, renewal, expected) => {
  expect(afterRenewal('old', renewal, { token: 'old', user })).toEqual(expected);
  // The same renewal after the refusal of a token that is no longer held must leave the session
  // alone.
  expect(afterRenewal('former', renewal, { token: 'old', user })).toBe('asBefore');
});

test.each([
  [{ success: true, token: 't', user: ann }, null],
  [{ success: false, token: 't', user: ann, error: 'Blocked' }, 'Blocked'],
  [{ success: true, user: ann }, ''],
  [{ success: true, token: 't' }, ''],
])('the sign-in %j', (answer, failure) => {
  // An empty failure matches any message, so those rows prove only that it throws.
  if (failure !== null) expect(() => signedInBy(answer)).toThrow(failure);
  else expect(signedInBy(answer)).toEqual({ token: 't', user: ann });
});

// The order counts: the deletion comes before the waiting trips.
test('who signs in hears of trips that could not move into the account, and of its deletion', () => {
  const link = { outcome: 'merge_blocked', message: 'Two trips wait' };
  const waiting = { kind: 'guestTripsWaiting', message: 'Two trips wait' };
  expect(noticesOf({ guest_link: link, user: { ...ann, pending_deletion: true } })).toEqual([
    { kind: 'deletionPending' },
    waiting,
  ]);
  expect(noticesOf({ guest_link: { ...link, outcome: 'merged' }, user: ann })).toEqual([]);
});
