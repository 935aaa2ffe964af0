import { clock } from '@/platform/clock/clock';
import { tripCache } from '@/trips/copies/tripCache';
import { changedStops } from '@/trips/edits/editNews';

/** Saving a trip writes its copy many times over. */
const QUIET_MS = 1000;

/** Hears that days on the phone may be others now, once the changes have come to rest. */
export function onSavedDaysChange(listener: () => void): () => void {
  let stopWaiting = () => {};
  const wait = () => {
    stopWaiting();
    stopWaiting = clock.after(QUIET_MS, listener);
  };
  const stop = [tripCache.onChange(wait), changedStops.listen(wait)];
  return () => [...stop, stopWaiting].forEach((end) => end());
}
