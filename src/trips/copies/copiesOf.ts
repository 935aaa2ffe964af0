import { offlineDataOwner } from '@/core/session/offlineDataOwner';
import type { Trip } from '@/records/trip';

/**
 * Tells of travellers' saved trips which ones are this traveller's. An account's copies stay on the
 * phone while a guest uses it, and a guest's become the account's at the sign-in.
 */
export async function copiesOf(userId: number): Promise<(trip: Trip) => boolean> {
  const owner = await offlineDataOwner.get().catch(() => null);
  return ({ user_id }) => owner?.id === userId || Number(user_id ?? owner?.id ?? userId) === userId;
}
