import { storedValue } from '@/core/tools/stored';
import type { Trip } from '@/records/trip';

interface CopiesOwner {
  id: number;
  anonymous: boolean;
}

/**
 * Whose the copies on the phone are. Not removed with the account's other values: while its copies
 * could not be cleared, the next account must find out that they are not its own.
 */
export const copiesOwner = storedValue<CopiesOwner>({
  key: 'offline_data_owner',
  owner: 'phone',
  read: (value) => {
    const { id, anonymous } = (value ?? {}) as Partial<CopiesOwner>;
    return typeof id === 'number' ? { id, anonymous: !!anonymous } : null;
  },
});

/**
 * Tells of travellers' saved trips which ones are this traveller's. An account's copies stay on the
 * phone while a guest uses it, and a guest's become the account's at the sign-in.
 */
export async function copiesOf(userId: number): Promise<(trip: Trip) => boolean> {
  const owner = await copiesOwner.get().catch(() => null);
  return ({ user_id }) => owner?.id === userId || Number(user_id ?? owner?.id ?? userId) === userId;
}
