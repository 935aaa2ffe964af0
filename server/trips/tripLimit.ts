/*
 * Turns down a further trip once an account holds as many as it may. The check only counts what is
 * stored, so it has to run before the new trip is put.
 */
import type { User } from '../../src/records/user';
import type { Call } from '../core/backend';
import { Refusal } from '../core/refusal';
import { say } from '../planner/words/said';
import { tripsOf } from './trips';

const GUEST_TRIPS = 10;
const FREE_TRIPS = 30;

/** How many trips an account may keep; null is no limit. */
export const tripLimit = ({ anonymous, tier }: User) =>
  anonymous ? GUEST_TRIPS : (tier ?? 'free') === 'free' ? FREE_TRIPS : null;

export function refuseOverLimit(call: Call) {
  const account = call.get('account');
  const limit = account && tripLimit(account.user);
  // Without an account there is nothing to count against, and the call goes on.
  if (!account || limit === null) return;
  // Counts the copies a traveller keeps, not the planned trips behind them.
  const kept = tripsOf(call.get('backend')).ofOwner(account.id, 'user_trip').length;
  // A guest with 9 trips may add one; with 10 the call is refused.
  if (kept < limit) return;
  const reason = account.user.anonymous ? 'guest_limit' : 'trip_limit';
  throw new Refusal(422, say(reason, { count: kept }), {
    error_code: 'trip_limit_reached',
    upgrade_required: true,
    max_trips: limit,
    tier: account.user.tier ?? 'free',
  });
}
