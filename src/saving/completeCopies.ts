import { isOnUnmeteredWifi } from '@/core/downloads/unmeteredWifi';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';
import type { TripRef } from '@/records/tripAddress';
import { tripCache } from '@/trips/copies/tripCache';
import { savedTrip } from '@/trips/open/savedTrip';

import { isTripDownloading } from './download/tripDownloads';
import { copyStates } from './ready/copyStates';
import { updateCopy } from './updateCopy';

/** Whoever is back on a network has something else in mind first. */
const SETTLE_MS = 5000;
/** A network that comes and goes, as on a train, would begin the same map over and over. */
const AGAIN_MS = 10 * 60_000;

let triedAt = -Infinity;

async function complete(trip: TripRef, userId: number): Promise<void> {
  const info = await copyStates.infoOf(trip);
  if (!info?.lacks.length || isTripDownloading(trip)) return;
  const { overMobile } = info;
  const mayLoad = overMobile ? network.state().online : isOnUnmeteredWifi();
  const copy = mayLoad && (await savedTrip({ ...trip, userId }, { pictures: false }));
  if (!copy) return;
  const address = { ...trip, userId, shareToken: copy.share_token };
  triedAt = clock.running();
  await updateCopy(address, { tripName: copy.name, overMobile });
}

async function completeAll(): Promise<void> {
  const userId = session.store.getState().user?.id;
  if (!userId) return;
  for (const trip of await tripCache.getAllCachedTripIds())
    await complete(trip, userId).catch((error) =>
      console.warn('[Saving] A copy stays incomplete for now:', error),
    );
}

/** Saved trips get what they have come without: now, and whenever the network changes. */
export function completeCopies(): () => void {
  let stopWaiting = () => {};
  function lookSoon(): void {
    stopWaiting();
    const wait = Math.max(SETTLE_MS, triedAt + AGAIN_MS - clock.running());
    stopWaiting = clock.after(wait, () => void completeAll());
  }
  const forget = network.onChange(lookSoon);
  lookSoon();
  return () => {
    forget();
    stopWaiting();
  };
}
