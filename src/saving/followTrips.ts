import { isOnUnmeteredWifi } from '@/core/downloads/unmeteredWifi';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { type KnownTrip, tripKey } from '@/records/tripAddress';
import { tripCache } from '@/trips/copies/tripCache';
import { fetchCurrentTrip } from '@/trips/open/fetchCurrentTrip';
import { savedTrip } from '@/trips/open/savedTrip';
import { tripNews } from '@/trips/open/tripNews';

import { updateCopy } from './updateCopy';

/** Whoever changes a trip or opens it comes first. */
const SETTLE_MS = 3000;
/** Between two looks at a trip that is being planned anew. */
const WORK_MS = 20_000;

/** What each copy was last updated for: an update that failed or was cancelled is the traveller's. */
const tried = new Map<string, number>();
let stopWaiting = () => {};

/** Answers whether the trip has to be looked at again, because it is in work. */
async function follow(trip: KnownTrip): Promise<boolean> {
  const { changed, updatedAt: heardOf } = tripNews.of(trip);
  if (!changed && heardOf === -Infinity) return false;
  const copy = await savedTrip(trip, { pictures: false });
  if (!copy || !tripNews.outdates(trip, copy)) return false;
  const address = { ...trip, shareToken: copy.share_token };
  const known = tripNews.of(trip);
  // Only the backend can tell what has become of it.
  if (known.changed || known.inWork) await fetchCurrentTrip(address);
  const { inWork, updatedAt } = tripNews.of(trip);
  if (inWork) return true;
  if (tried.get(tripKey(trip)) !== updatedAt && tripNews.outdates(trip, copy)) {
    tried.set(tripKey(trip), updatedAt);
    if (await updateCopy(address, { tripName: copy.name })) tried.delete(tripKey(trip));
  }
  return false;
}

async function followAll(): Promise<void> {
  const userId = session.store.getState().user?.id;
  if (!userId || !isOnUnmeteredWifi()) return;
  let isWaiting = false;
  for (const trip of await tripCache.getAllCachedTripIds()) {
    // The phone's return to Wi-Fi begins anew.
    if (!isOnUnmeteredWifi()) return;
    isWaiting = (await follow({ ...trip, userId }).catch(() => false)) || isWaiting;
  }
  if (isWaiting) followTrips(WORK_MS);
}

/** Updates the saved copies that are known to be older than their trips, on Wi-Fi. */
export function followTrips(wait = SETTLE_MS): void {
  stopWaiting();
  stopWaiting = clock.after(wait, () => void followAll());
}
