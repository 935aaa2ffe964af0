import { downloadManager } from './download/downloadManager';
import { resetDownloadRegistry } from './download/tripDownloads';
import { forgetOfflineRuns } from './run/offlineRuns';

/** Takes all saved trips off the phone. What is being downloaded stops first: it would come back. */
export async function clearDownloads(): Promise<void> {
  forgetOfflineRuns();
  await resetDownloadRegistry();
  await downloadManager.clearAll();
}
