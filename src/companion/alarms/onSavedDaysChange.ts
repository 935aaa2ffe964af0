import { clock } from '@/platform/clock/clock';
import { tripKey, type TripRef } from '@/records/tripAddress';
import { tripCache } from '@/trips/copies/tripCache';
import { changedStops } from '@/trips/edits/editNews';

/** Saving a trip writes its copy many times over. */
const QUIET_MS = 1000;

/** Hears which trips may have other days on the phone now, once the changes have come to rest. */
export function onSavedDaysChange(listener: (trips: TripRef[]) => void): () => void {
  let stopWaiting = () => {};
  const changed = new Map<string, TripRef>();
  function wait(trip: TripRef | null): void {
    if (trip) changed.set(tripKey(trip), trip);
    stopWaiting();
    stopWaiting = clock.after(QUIET_MS, () => {
      const trips = [...changed.values()];
      changed.clear();
      listener(trips);
    });
  }
  const stop = [tripCache.onChange(wait), changedStops.listen(({ trip }) => wait(trip))];
  return () => [...stop, stopWaiting].forEach((end) => end());
}
