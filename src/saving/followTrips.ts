import { failureOf, isPassing } from '@/core/client/failure';
import { isOnUnmeteredWifi } from '@/core/downloads/unmeteredWifi';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';
import { type KnownTrip, tripKey } from '@/records/tripAddress';
import { tripCache } from '@/trips/copies/tripCache';
import { savedTrip } from '@/trips/open/savedTrip';
import { tripNews } from '@/trips/open/tripNews';

import { isTripDownloading } from './download/tripDownloads';
import { hasNewestPlan, keepPlan } from './keepPlan';
import { updateCopy } from './updateCopy';

/** Whoever changes a trip or opens it comes first. */
const SETTLE_MS = 3000;
/** Between two looks at a trip that is being planned anew, on Wi-Fi and elsewhere. */
const WORK_MS = 20_000;
const COSTLY_WORK_MS = 60_000;

/** What each copy was last updated for: an update that failed or was cancelled is the traveller's. */
const tried = new Map<string, number>();
let stopWaiting = () => {};

/** Answers whether the trip has to be looked at again, because it is in work. */
async function follow(trip: KnownTrip): Promise<boolean> {
  const heard = tripNews.of(trip);
  if (!heard.changed && heard.updatedAt === -Infinity) return false;
  const copy = await savedTrip(trip, { pictures: false });
  if (!copy || !tripNews.outdates(trip, copy)) return false;
  // Only the backend can tell what has become of it.
  if (heard.changed || heard.inWork || !hasNewestPlan(trip)) await keepPlan(trip);
  const { inWork, updatedAt } = tripNews.of(trip);
  // A download under way may have asked before the trip has changed.
  if (inWork || isTripDownloading(trip)) return true;
  // Pictures and maps are large. The phone's return to Wi-Fi begins anew.
  if (!isOnUnmeteredWifi()) return false;
  const key = tripKey(trip);
  if (tried.get(key) !== updatedAt && tripNews.outdates(trip, copy)) {
    tried.set(key, updatedAt);
    const address = { ...trip, shareToken: copy.share_token };
    if (await updateCopy(address, { tripName: copy.name })) tried.delete(key);
  }
  return false;
}

async function followAll(): Promise<void> {
  const userId = session.store.getState().user?.id;
  let isWaiting = false;
  for (const trip of userId ? await tripCache.getAllCachedTripIds() : []) {
    if (!network.state().online) return;
    const isLeft = await follow({ ...trip, userId }).catch((error) => isPassing(failureOf(error)));
    isWaiting ||= isLeft;
  }
  if (isWaiting) followTrips(isOnUnmeteredWifi() ? WORK_MS : COSTLY_WORK_MS);
}

/** Updates the saved copies that are known to be older than their trips. */
export function followTrips(wait = SETTLE_MS): void {
  stopWaiting();
  stopWaiting = clock.after(wait, () => void followAll());
}
// A trip may have changed while it was being saved.
tripCache.onChange(() => followTrips());
