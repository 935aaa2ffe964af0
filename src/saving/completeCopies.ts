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
/** What fails on a good network is tried ever more rarely. */
const LONGEST_MS = 6 * 3_600_000;

let triedAt = -Infinity;

/** Answers whether it was tried in vain. */
async function complete(trip: TripRef, userId: number): Promise<boolean> {
  const info = await copyStates.infoOf(trip);
  if (!info?.lacks.length || isTripDownloading(trip)) return false;
  const { overMobile } = info;
  const mayLoad = overMobile ? network.state().online : isOnUnmeteredWifi();
  const copy = mayLoad && (await savedTrip({ ...trip, userId }, { pictures: false }));
  if (!copy) return false;
  const address = { ...trip, userId, shareToken: copy.share_token };
  triedAt = clock.running();
  await updateCopy(address, { tripName: copy.name, overMobile });
  return !!(await copyStates.infoOf(trip))?.lacks.length;
}

async function completeAll(): Promise<boolean> {
  const userId = session.store.getState().user?.id;
  if (!userId) return false;
  let isLeft = false;
  for (const trip of await tripCache.getAllCachedTripIds())
    try {
      if (await complete(trip, userId)) isLeft = true;
    } catch (error) {
      console.warn('[Saving] A copy stays incomplete for now:', error);
    }
  return isLeft;
}

/**
 * Saved trips get what they have come without: now, and whenever the network changes. It may also have
 * been good all the time, and the other end busy: then once more later.
 */
export function completeCopies(): () => void {
  let pause = AGAIN_MS;
  let isOver = false;
  let stopWaiting: (() => void) | null = null;

  function lookIn(ms: number): void {
    stopWaiting?.();
    stopWaiting = isOver ? null : clock.after(ms, () => void look());
  }
  function lookLater(): void {
    if (!stopWaiting) lookIn(pause);
  }
  const lookSoon = () => lookIn(Math.max(SETTLE_MS, triedAt + AGAIN_MS - clock.running()));

  async function look(): Promise<void> {
    stopWaiting = null;
    pause = Math.min(2 * pause, LONGEST_MS);
    if (await completeAll()) lookLater();
    else pause = AGAIN_MS;
  }

  const endings = [
    tripCache.onChange(lookLater),
    network.onChange(() => {
      pause = AGAIN_MS;
      lookSoon();
    }),
  ];
  lookSoon();
  return () => {
    isOver = true;
    endings.forEach((end) => end());
    stopWaiting?.();
  };
}
