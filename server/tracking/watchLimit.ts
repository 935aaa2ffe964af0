/*
 * Decides whether an account may watch one more price. Outdated watches take up no room. An
 * account without a limit is let through before its watches are even read.
 */
import type { User } from '../../src/records/user';
import type { Account, Backend } from '../core/backend';
import { isOutdated } from './priceHistory';
import { watchesOf } from './watches';

export const GUEST_WATCHES = 5;
const FREE_WATCHES = 15;

/** How many prices an account may watch; null is no limit. */
export const watchLimit = ({ anonymous, tier }: User) =>
  anonymous ? GUEST_WATCHES : (tier ?? 'free') === 'free' ? FREE_WATCHES : null;

export const usedWatches = (backend: Backend, { id }: Account): number =>
  watchesOf(backend)
    .ofOwner(id)
    .filter((watch) => !isOutdated(watch, backend.now())).length;

export function hasRoomForWatch(backend: Backend, account: Account): boolean {
  const limit = watchLimit(account.user);
  // A guest with 4 current watches may add a fifth; with 5 there is no room.
  return limit === null || usedWatches(backend, account) < limit;
}
