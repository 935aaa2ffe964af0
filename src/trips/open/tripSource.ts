import type { Trip } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';

export interface PhoneFacts {
  online: boolean;
  /** The traveller wants this trip from its saved copy. */
  prefersCopy: boolean;
  hasCopy: boolean;
}

export type TripSource =
  | 'copy'
  /** The link of somebody who lets others watch over their trip. */
  | 'watch'
  | 'public'
  | 'user'
  | 'planned'
  /** Without a network and without a copy. */
  | 'unreachable'
  | 'signedOut'
  | 'nowhere';

/** Where a trip comes from. */
export function tripSourceOf(address: TripAddress, phone: PhoneFacts): TripSource {
  const { id, type, shareToken } = address;
  const isShared = !!shareToken && (type === 'public_trip' || !!address.isWatchOverMe);
  if (!Number.isSafeInteger(id) && !isShared) return 'nowhere';
  if (type === 'user_trip' && !address.isWatchOverMe && !address.userId) return 'signedOut';
  if ((phone.prefersCopy || !phone.online) && phone.hasCopy) return 'copy';
  if (!phone.online) return 'unreachable';
  if (isShared) return address.isWatchOverMe ? 'watch' : 'public';
  return type === 'user_trip' ? 'user' : 'planned';
}

/** Adds what a trip's record tells about where it comes from. What was known before holds. */
export const addressWith = (known: TripAddress, trip: Trip): TripAddress => ({
  ...known,
  id: known.id ?? trip.id,
  shareToken: known.shareToken ?? trip.share_token,
  isWatchOverMe: known.isWatchOverMe || trip.is_watch_over_me,
  publicSource: trip.public_source ?? known.publicSource,
});
