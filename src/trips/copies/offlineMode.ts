import { session } from '@/core/session/session';
import { storedFamily } from '@/core/tools/stored';
import type { KnownTrip, TripAddress, TripRef } from '@/records/tripAddress';

/** A traveller can have a trip open from its saved copy, also while there is a network. */
const stored = storedFamily<boolean>({
  key: 'offline_mode_',
  read: (value) => value === true,
});
const listeners = new Set<(trip: TripRef) => void>();

const nameOf = (
  { id, type }: TripAddress,
  userId: number | null | undefined = session.store.getState().user?.id,
): string => [userId, id, type].filter((part) => part != null).join('_');

/** Of the signed-in traveller. What cannot be read counts as off. */
export const isOfflineMode = async (trip: TripAddress): Promise<boolean> =>
  trip.id !== null && ((await stored.get(nameOf(trip)).catch(() => false)) ?? false);

export async function saveOfflineModePreference(trip: TripRef, enabled: boolean): Promise<void> {
  await stored.set(nameOf(trip), enabled);
  [...listeners].forEach((listener) => listener(trip));
}

/** The trip is no more. */
export const forgetOfflineMode = (trip: KnownTrip): Promise<void> =>
  stored.remove(nameOf(trip, trip.userId));

export function subscribeToOfflineModeChanges(listener: (trip: TripRef) => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
