import type { signInReasonTexts } from './signInReasonTexts';

/** Why a screen sends the traveller to sign in. */
export const SIGN_IN_REASONS = [
  'save_trip',
  'clone_trip',
  'modify_trip',
  'view_full_trip',
  'import_trip',
  'my_trips',
  'voice_commands',
  'like_trip',
  'share_trip',
  'cost_estimate',
  'vote_destination',
  'voice_my_trips',
  'live_translate',
  'track_price',
  'styled_avatar',
  'styled_map',
  'account_required',
] as const;
export type SignInReason = (typeof SIGN_IN_REASONS)[number];

/** What guests are refused too: they are not offered to become one for it. */
const WITH_ACCOUNT: readonly SignInReason[] = ['account_required', 'vote_destination'];
export const isForGuests = (reason?: SignInReason): boolean =>
  !reason || !WITH_ACCOUNT.includes(reason);

type ReasonKey = `signInReason.${SignInReason}` & keyof typeof signInReasonTexts.rows;

/** The text that says why. The reason may come from a route. */
export const getSignInReasonKey = (reason: unknown): ReasonKey | null =>
  SIGN_IN_REASONS.includes(reason as SignInReason)
    ? `signInReason.${reason as SignInReason}`
    : null;

export const SIGN_IN_BENEFITS = ['sync', 'ai', 'alerts'] as const;
