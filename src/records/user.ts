import type { StyledAvatar } from './styledMap';

export type Tier = 'free' | 'lite' | 'premium' | 'enterprise' | 'vip';

export interface User {
  id: number;
  /** A guest account. */
  anonymous?: boolean;
  email?: string | null;
  full_name?: string | null;
  preferred_language?: string | null;
  preferred_currency?: string | null;
  avatar_url?: string | null;
  avatar_thumbnail_url?: string | null;
  original_avatar_url?: string | null;
  avatar_source?: string | null;
  styled_avatars?: StyledAvatar[] | null;
  updated_at?: string | null;
  is_staff?: boolean;
  is_admin?: boolean;
  effective_tier?: Tier | null;
  tier?: Tier | null;
  /** None or -1: no limit. */
  max_trips?: number | null;
  trips_remaining?: number | null;
  current_trip_count?: number | null;
  ai_consent_accepted_at?: string | null;
  pending_deletion?: boolean;
  has_early_access?: boolean;
}

/** The id and secret with which the phone gets a fresh token for its guest account. */
export interface GuestCredential {
  guest_id: string;
  guest_secret: string;
}

/** What became of the guest account when its phone signed in to another one. */
export interface GuestLink {
  outcome: string;
  message?: string | null;
  guest_consumed?: boolean;
  moved_trip_count?: number;
}

export interface SignInAnswer {
  success?: boolean;
  token?: string;
  user?: User;
  guest_link?: GuestLink | null;
  error?: string | null;
}
