import { createOfflineRuns } from './createOfflineRuns';
import { runPorts } from './runPorts';

export type * from './offlineRun.types';

/** One press saves a trip with all that helps on the way. They live as long as the app runs. */
export const {
  downloadForOffline,
  pauseOfflineDownload,
  resumeOfflineDownload,
  forgetOfflineRun,
  forgetOfflineRuns,
  getOfflineRun,
  getOfflineRuns,
  subscribeToOfflineRuns,
} = createOfflineRuns(runPorts);
