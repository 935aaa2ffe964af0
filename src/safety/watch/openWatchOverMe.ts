/*
 * Holds the trip that the sheet is about, or null until one is opened; leaving the account empties
 * it, so that no trip outlasts its user.
 */
import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import type { UserTrip } from '@/records/trip';

export const watchSheet = createStateStore<{ trip: UserTrip; open: boolean } | null>(null, {
  name: 'watchSheet',
});
session.onLeaving('account', { forget: () => watchSheet.replaceState(null) });

/** Over whatever is shown. */
export const openWatchOverMe = (trip: UserTrip): void =>
  watchSheet.replaceState({ trip, open: true });
