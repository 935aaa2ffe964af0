import type { Account } from '../store/accounts';
import type { Backend } from '../backend';
import type { User } from '../../src/records/user';

const GUEST_TRIPS = 10;
const FREE_TRIPS = 30;

/** How many trips an account may keep; null is no limit. */
export const tripLimit = ({ anonymous, tier }: User) =>
  anonymous ? GUEST_TRIPS : (tier ?? 'free') === 'free' ? FREE_TRIPS : null;

/** The account as the app reads it, with its present numbers. */
export function userAnswer({ trips }: Backend, { id, user }: Account): User {
  const limit = tripLimit(user);
  const kept = trips.ofOwner(id, 'user_trip').length;
  return {
    tier: 'free',
    effective_tier: user.tier ?? 'free',
    avatar_url: null,
    avatar_thumbnail_url: null,
    original_avatar_url: null,
    ai_consent_accepted_at: null,
    pending_deletion: false,
    is_staff: false,
    is_admin: false,
    has_early_access: false,
    ...user,
    max_trips: limit,
    current_trip_count: kept,
    trips_remaining: limit === null ? -1 : Math.max(0, limit - kept),
  };
}
