/*
 * Runs a search for the phone's position and publishes its progress in a small store that callers
 * read and subscribe to. `start` asks for permission, arms a timer and begins a watch; readings
 * flow through `take`, which replaces the stored fix only with a more accurate one. A good
 * reading, the timeout, a refusal or a cancel closes the search through `end`, and the best fix
 * found so far stays in the store until the next start.
 */
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import type { Position as PhonePosition } from '@/platform/location/location.types';

import type { FixStatus, PositionFix } from '../place.types';

export const GOOD_ACCURACY_M = 25;
export const FIX_TIMEOUT_MS = 45_000;
const EVERY = { everyMs: 1000, everyMetres: 0, high: true };
/** A phone may begin with a position that it remembers. */
const REMEMBERED_MS = 5000;

/**
 * A reading without accuracy counts only while there is no other. After it, a reading of 80 wins
 * because null is compared as Infinity; equal accuracy keeps the older fix.
 */
const isBetter = (fix: PositionFix, best: PositionFix | null): boolean =>
  !best || (fix.accuracy !== null && fix.accuracy < (best.accuracy ?? Infinity));

/** Looks for the phone as exactly as it can, and keeps the best position on the way. */
export function createPositionFix({
  goodAccuracyM = GOOD_ACCURACY_M,
  timeoutMs = FIX_TIMEOUT_MS,
} = {}) {
  const store = createStateStore<{ status: FixStatus; fix: PositionFix | null }>(
    { status: 'idle', fix: null },
    { name: 'positionFix' },
  );
  // Tells an attempt whether it still counts, since a permission answer or a watch may arrive
  // after a cancel or a new start.
  const attempts = latest();
  let stopWatch = () => {};
  function stop(): void {
    stopWatch();
    stopWatch = () => {};
  }

  function end(status: FixStatus): void {
    attempts.cancel();
    stop();
    store.setState({ status });
  }

  async function start(): Promise<void> {
    stop();
    const isCurrent = attempts.begin();
    // Begun at 100 000, the search drops a reading stamped 94 000 and takes one of 95 000. A
    // timestamp of 0 or less isn't checked.
    const begun = clock.now();
    store.replaceState({ status: 'locating', fix: null });
    const allowed = await location.askPermission().catch(() => false);
    if (!isCurrent()) return;
    if (!allowed) return end('denied');

    // Runs from the answer about permission, so the time a traveller takes to decide doesn't
    // count.
    const cancelTimer = clock.after(timeoutMs, () => end('timeout'));
    stopWatch = cancelTimer;
    const take = ({ latitude, longitude, accuracy, timestamp }: PhonePosition) => {
      if (!isCurrent() || (timestamp > 0 && timestamp < begun - REMEMBERED_MS)) return;
      const fix = { latitude, longitude, accuracy: Number.isFinite(accuracy) ? accuracy : null };
      if (isBetter(fix, store.getState().fix)) store.setState({ fix });
      if (fix.accuracy !== null && fix.accuracy <= goodAccuracyM) end('ok');
    };
    try {
      const unwatch = await location.watch(EVERY, take);
      // The attempt may end while the watch is being set up, and by then `stop` has run without
      // this `unwatch`, so it has to be called here.
      if (!isCurrent()) return unwatch();
      stopWatch = () => {
        cancelTimer();
        unwatch();
      };
    } catch {
      if (isCurrent()) end('timeout');
    }
  }

  return {
    getState: store.getState,
    subscribe: store.subscribe,
    start: () => void start(),
    /** What was found stays. */
    cancel: () => {
      // A search that has already ended keeps its 'ok', 'timeout' or 'denied'.
      if (store.getState().status === 'locating') end('idle');
    },
  };
}
