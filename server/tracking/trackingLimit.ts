import type { User } from '@/records/user';
import type { Account, Backend } from '../core/backend';
import { isOutdated } from './priceHistory';
import { trackingsOf } from './trackings';

export const GUEST_TRACKINGS = 5;
const FREE_TRACKINGS = 15;

/** How many prices an account may track; null is no limit. */
export const trackingLimit = ({ anonymous, tier }: User) =>
  anonymous ? GUEST_TRACKINGS : (tier ?? 'free') === 'free' ? FREE_TRACKINGS : null;

export const usedTrackings = (backend: Backend, { id }: Account): number =>
  trackingsOf(backend)
    .ofOwner(id)
    .filter((tracking) => !isOutdated(tracking, backend.now())).length;

export function hasRoomForTracking(backend: Backend, account: Account): boolean {
  const limit = trackingLimit(account.user);
  return limit === null || usedTrackings(backend, account) < limit;
}
