import { session } from '@/core/session/session';
import { storedFamily } from '@/core/tools/stored';
import type { DeletedTrip } from './clearWithTrip';

/** A traveller can have a trip open from its saved copy, also while there is a network. */
export interface OfflineModeChange {
  tripId: number;
  tripType: string;
  enabled: boolean;
}

const stored = storedFamily<boolean>({
  key: 'offline_mode_',
  owner: 'trip',
  read: (value) => value === true,
});
const listeners = new Set<(change: OfflineModeChange) => void>();

const nameOf = (
  tripId: number,
  tripType: string,
  userId: number | null | undefined = session.store.getState().user?.id,
): string => [userId, tripId, tripType].filter((part) => part != null).join('_');

/** Of the signed-in traveller. What cannot be read counts as off. */
export const isOfflineMode = async (tripId: number, tripType: string): Promise<boolean> =>
  (await stored.get(nameOf(tripId, tripType)).catch(() => false)) ?? false;

export async function saveOfflineModePreference({
  userId,
  ...change
}: OfflineModeChange & { userId?: number | null }): Promise<void> {
  await stored.set(nameOf(change.tripId, change.tripType, userId), change.enabled);
  [...listeners].forEach((listener) => listener(change));
}

/** The trip is no more. */
export const forgetOfflineMode = ({ tripId, tripType, userId }: DeletedTrip): Promise<void> =>
  stored.remove(nameOf(tripId, tripType, userId));

export function subscribeToOfflineModeChanges(
  listener: (change: OfflineModeChange) => void,
): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
