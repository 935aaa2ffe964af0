import type { User } from '../../src/records/user';
import type { Account, Backend } from '../core/backend';
import { tripLimit } from '../trips/tripLimit';
import { tripsOf } from '../trips/trips';

/** The account as the app reads it, with its present numbers. */
export function userAnswer(backend: Backend, { id, user }: Account): User {
  const limit = tripLimit(user);
  const kept = tripsOf(backend).ofOwner(id, 'user_trip').length;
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
