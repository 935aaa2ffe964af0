import { series } from '@/core/tools/series';
import { storedValue } from '@/core/tools/stored';
import type { User } from '@/records/user';

import { downloadManager } from './download/downloadManager';
import { resetDownloadRegistry } from './download/tripDownloads';

interface OfflineDataOwner {
  id: number;
  anonymous: boolean;
}

// Not removed with the account's other values: while its downloads could not be cleared, the next
// account must find out that they are not its own.
const owner = storedValue<OfflineDataOwner>({
  key: 'offline_data_owner',
  owner: 'phone',
  read: (value) => {
    const { id, anonymous } = (value ?? {}) as Partial<OfflineDataOwner>;
    return typeof id === 'number' ? { id, anonymous: !!anonymous } : null;
  },
});

const inTurn = series();

async function clearDownloads(): Promise<void> {
  await resetDownloadRegistry();
  await downloadManager.clearAll();
}

/** Makes the downloads on the phone this user's. Those of another account go first. */
export const claimOfflineData = (user: Pick<User, 'id' | 'anonymous'>): Promise<void> =>
  inTurn(async () => {
    const { id } = user;
    const anonymous = !!user.anonymous;
    const before = await owner.get();
    if (before?.id === id && before.anonymous === anonymous) return;
    if (before && !before.anonymous) {
      // An account keeps its downloads while a guest uses the phone.
      if (anonymous) return;
      if (before.id !== id) await clearDownloads();
    }
    await owner.set({ id, anonymous });
  });

export const ownsOfflineData = async (userId: number): Promise<boolean> =>
  (await owner.get().catch(() => null))?.id === userId;

/** Removes every download, at sign-out. */
export const releaseOfflineData = (): Promise<void> =>
  inTurn(async () => {
    await clearDownloads();
    await owner.remove();
  });
