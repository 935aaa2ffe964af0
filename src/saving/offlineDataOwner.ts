import { series } from '@/core/tools/series';
import type { User } from '@/records/user';
import { copiesOwner as owner } from '@/trips/copies/copiesOwner';

import { downloadManager } from './download/downloadManager';
import { resetDownloadRegistry } from './download/tripDownloads';
import { forgetOfflineRuns } from './run/offlineRuns';

const inTurn = series();

async function clearDownloads(): Promise<void> {
  forgetOfflineRuns();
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

/** Removes every download, at sign-out. */
export const releaseOfflineData = (): Promise<void> =>
  inTurn(async () => {
    await clearDownloads();
    await owner.remove();
  });
